#pragma once
#include <array>
#include <memory>
#include <span>

#include "sound/AudioClip.h"

namespace engine {

// How a clip is to be heard.
struct Sound {
  std::shared_ptr<const AudioClip> clip;
  float volume = 1;
  float pan = 0;    // -1 left, 1 right
  float pitch = 1;  // 2 is an octave higher, and twice as fast
  bool loops = false;
  double fadeIn = 0;  // seconds; a loop begins in the middle of its ringing and always gets a short one
};

// One clip that is being heard. Whatever changes its loudness does so over a few milliseconds, since a jump
// would be heard as a click.
class Voice {
 public:
  explicit Voice(const Sound& sound);

  const Sound& What() const { return _sound; }
  double Length() const { return _sound.clip->Length() / _sound.pitch; }  // seconds, once through
  void FadeTo(float volume, double seconds);
  void SetLoop(bool loops) { _sound.loops = loops; }
  void Pause() { _paused = true; }
  void Resume() { _paused = false; }
  void Stop() { _stopped = true; }
  bool IsPaused() const { return _paused; }
  bool IsStopped() const { return _stopped; }
  bool IsSilentForGood() const { return _silent; }

  // Adds what is heard next to what is there.
  void AddTo(std::span<Frame> mix);

 private:
  static constexpr size_t block = 256;  // frames with one slope of loudness, 6 ms
  void AddBlock(std::span<Frame> mix);
  Frame Loudness() const;
  Frame Next();
  Frame Pull();

  Sound _sound;
  ClipReader _reader;
  bool _paused = false, _stopped = false, _silent = false;

  float _volume;         // on its way to the sound's own
  float _fadeSpeed = 0;  // volume a second
  Frame _loudness;       // of the last frame, for each ear

  std::array<Frame, block> _ahead;  // read, but not yet heard
  size_t _heard = 0, _read = 0;
  bool _over = false;
  Frame _before, _after;  // a higher or lower pitch falls between two frames of the clip
  double _between = 2;
};

}  // namespace engine
