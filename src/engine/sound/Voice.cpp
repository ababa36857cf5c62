#include "sound/Voice.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {
constexpr double kLoopFade = 0.02;
}

Voice::Voice(const Sound& sound) : _sound(sound), _reader(sound.clip), _volume(sound.volume) {
  _sound.pitch = std::clamp(_sound.pitch, 0.1f, 8.0f);
  double fade = std::max(sound.fadeIn, sound.loops ? kLoopFade : 0);
  if (fade > 0) {
    _volume = 0;
    FadeTo(sound.volume, fade);
  }
  _loudness = Loudness();
}

void Voice::FadeTo(float volume, double seconds) {
  _sound.volume = volume;
  if (seconds <= 0) {
    _volume = volume;
  } else {
    _fadeSpeed = static_cast<float>(std::abs(volume - _volume) / seconds);
  }
}

void Voice::AddTo(std::span<Frame> mix) {
  while (!mix.empty() && !_silent) {
    size_t size = std::min(mix.size(), block);
    AddBlock(mix.first(size));
    mix = mix.subspan(size);
  }
}

void Voice::AddBlock(std::span<Frame> mix) {
  float change = _fadeSpeed * static_cast<float>(mix.size()) / AudioClip::rate;
  _volume = std::clamp(_sound.volume, _volume - change, _volume + change);

  Frame from = _loudness, to = Loudness();
  _loudness = to;
  bool isQuiet = from.left == 0 && from.right == 0 && to.left == 0 && to.right == 0;
  if (isQuiet && _stopped) _silent = true;
  if (isQuiet && (_paused || _stopped)) return;

  Frame slope{(to.left - from.left) / static_cast<float>(mix.size()),
              (to.right - from.right) / static_cast<float>(mix.size())};
  for (Frame& frame : mix) {
    Frame heard = Next();
    if (_over) break;
    from.left += slope.left, from.right += slope.right;
    frame.left += heard.left * from.left;
    frame.right += heard.right * from.right;
  }
  if (_over) _silent = true;
}

// A sound in the middle is as loud in both ears as it was made; further out one ear hears less.
Frame Voice::Loudness() const {
  if (_paused || _stopped) return {};
  return {_volume * std::min(1.0f, 1 - _sound.pan), _volume * std::min(1.0f, 1 + _sound.pan)};
}

Frame Voice::Next() {
  for (; _between >= 1; --_between) {
    _before = _after;
    _after = Pull();
  }
  auto between = static_cast<float>(_between);
  _between += _sound.pitch;
  return {_before.left + (_after.left - _before.left) * between,
          _before.right + (_after.right - _before.right) * between};
}

Frame Voice::Pull() {
  if (_heard == _read) {
    _heard = 0;
    _read = _reader.Read(_ahead);
    if (_read == 0 && _sound.loops) {
      _reader.Rewind();
      _read = _reader.Read(_ahead);
    }
    _over = _read == 0;
    if (_over) return {};
  }
  return _ahead[_heard++];
}

}  // namespace engine
