#pragma once
#include <memory>
#include <vector>

#include "sound/AudioClip.h"

namespace engine {

// A place from which sounds come: one clip that can be paused and goes on where it stopped, and any number of
// short sounds over it. It falls silent when it is destroyed.
class AudioChannel {
 public:
  AudioChannel() = default;
  AudioChannel(const AudioChannel&) = delete;
  AudioChannel& operator=(const AudioChannel&) = delete;
  ~AudioChannel() { Stop(); }

  // Ends what was heard. The next Play begins at the clip's start, also when it is the same clip again.
  void SetClip(std::shared_ptr<const AudioClip> clip);
  const std::shared_ptr<const AudioClip>& Clip() const { return _clip; }
  double ClipLength() const { return _clip ? _clip->Length() : 0; }  // seconds

  void SetLoop(bool loops);
  bool Loops() const { return _loops; }
  void SetVolume(float volume);  // 0 to 1
  float Volume() const { return _volume; }
  void FadeTo(float volume, double seconds);
  void SetPitch(float pitch) { _pitch = pitch; }  // of what begins from now on; 2 is an octave higher
  void SetMute(bool mute);                        // a muted channel plays on, unheard
  bool IsMuted() const { return _muted; }

  // Goes on after a pause; otherwise the clip begins, also when it is playing already.
  void Play();
  void Pause();
  void Stop();
  void PlayOneShot(std::shared_ptr<const AudioClip> clip, float scale = 1);
  bool IsPlaying() const;  // a paused channel isn't

 private:
  struct OneShot {
    int voice;
    float scale;
  };
  void ApplyVolume(double seconds = 0);
  float Heard(float scale) const { return _muted ? 0 : _volume * scale; }

  std::shared_ptr<const AudioClip> _clip;
  bool _loops = false, _muted = false, _paused = false;
  float _volume = 1, _pitch = 1;
  int _voice = 0;
  std::vector<OneShot> _oneShots;
};

}  // namespace engine
