#pragma once
#include <memory>
#include <vector>

#include "scene/Component.h"
#include "sound/AudioChannel.h"

namespace OVF {

// One of SoundMan's places for sounds: a piece of music that comes and goes softly, and any number of short
// sounds, also a little later.
class SoundChannel : public engine::Component {
 public:
  using Clip = std::shared_ptr<const engine::AudioClip>;

  // Fades out what is heard, then fades the next one in.
  void PlayMusic(Clip clip, float fadeTime, bool loop);
  void PlaySound(Clip clip, float volumeScale = 1, float delay = 0);
  void Stop(float fadeTime = 0);  // with all that would have come later
  void Pause();
  void Resume();
  bool IsPlaying() const { return _audioSource.IsPlaying(); }
  void ClearDelayedSounds() { _delayedSounds.clear(); }

  float Volume() const { return _targetVolume; }
  void SetVolume(float volume);
  void SetAmplify(float amplify);  // how much of its volume it may use beside more important ones
  bool Mute() const { return _audioSource.IsMuted(); }
  void SetMute(bool mute) { _audioSource.SetMute(mute); }

  int importance = 0;
  bool releaseOnFinished = false;  // it was taken for one sound

  void AfterFrame() override;
  void Destroyed() override { _audioSource.Stop(); }

 private:
  enum class SoundAction { Normal, FadeOut, FadeIn };
  struct DelayedSound {
    Clip sound;
    float volumeScale;
    double delay;
  };
  float Level() const { return _targetVolume * _amplify; }
  void Fade();
  void StartNext();
  void PlayDelayed();

  engine::AudioChannel _audioSource;
  SoundAction _currentAction = SoundAction::Normal;
  double _timeRemain = 0;  // of the fade
  float _targetVolume = 1, _amplify = 1;
  Clip _nextClip;
  bool _nextClipLoop = false, _isPaused = false;
  float _nextClipFadeInTime = 0;
  std::vector<DelayedSound> _delayedSounds;
};

}  // namespace OVF
