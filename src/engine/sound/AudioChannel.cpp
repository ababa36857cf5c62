#include "sound/AudioChannel.h"

#include <algorithm>

#include "sound/Mixer.h"

namespace engine {

void AudioChannel::SetClip(std::shared_ptr<const AudioClip> clip) {
  Stop();
  _clip = std::move(clip);
}

void AudioChannel::SetLoop(bool loops) {
  _loops = loops;
  Mixer::SetLoop(_voice, loops);
}

void AudioChannel::SetVolume(float volume) { FadeTo(volume, 0); }

void AudioChannel::FadeTo(float volume, double seconds) {
  _volume = std::clamp(volume, 0.0f, 1.0f);
  ApplyVolume(seconds);
}

void AudioChannel::SetMute(bool mute) {
  _muted = mute;
  ApplyVolume();
}

void AudioChannel::ApplyVolume(double seconds) {
  Mixer::FadeTo(_voice, Heard(1), seconds);
  for (const OneShot& shot : _oneShots) Mixer::FadeTo(shot.voice, Heard(shot.scale), seconds);
}

void AudioChannel::Play() {
  if (_paused) {
    _paused = false;
    Mixer::Resume(_voice);
    for (const OneShot& shot : _oneShots) Mixer::Resume(shot.voice);
    return;
  }
  Mixer::Stop(_voice);
  _voice = Mixer::Start({.clip = _clip, .volume = Heard(1), .pitch = _pitch, .loops = _loops});
}

void AudioChannel::Pause() {
  if (!IsPlaying()) return;
  _paused = true;
  Mixer::Pause(_voice);
  for (const OneShot& shot : _oneShots) Mixer::Pause(shot.voice);
}

void AudioChannel::Stop() {
  Mixer::Stop(_voice);
  for (const OneShot& shot : _oneShots) Mixer::Stop(shot.voice);
  _oneShots.clear();
  _voice = 0;
  _paused = false;
}

void AudioChannel::PlayOneShot(std::shared_ptr<const AudioClip> clip, float scale) {
  if (!_paused) std::erase_if(_oneShots, [](const OneShot& shot) { return !Mixer::IsPlaying(shot.voice); });
  if (int voice = Mixer::Start({.clip = std::move(clip), .volume = Heard(scale)}))
    _oneShots.push_back({voice, scale});
}

bool AudioChannel::IsPlaying() const {
  if (_paused) return false;
  return Mixer::IsPlaying(_voice) ||
         std::ranges::any_of(_oneShots, [](const OneShot& shot) { return Mixer::IsPlaying(shot.voice); });
}

}  // namespace engine
