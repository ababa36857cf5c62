#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "base/Ref.h"
#include "base/Task.h"
#include "scene/Object.h"

namespace engine {
class AudioChannel;
}

namespace game {

class SceneSounds;

// What the player hears. Music and sounds are known by name ("bg", "sound_ButtonDown") or by the long path of
// a bundle that ends in it. The player has a switch for each of the two. A volume of 0 stands for the one
// that is set.
class ManagerAudio {
 public:
  // Each scene calls it with its screen's object: sounds come from there and end with it.
  static void BeginScene(engine::Object& screen);

  // Goes on in a loop until the scene ends or has another piece.
  static void PlayMusic(std::string_view address, float volume = 0);
  static void PauseBgm();  // while an ad is shown
  static void ResumeBgm();
  // To that share of its loudness: 0 is silence. ResumeBgm brings all of it back.
  static void FadeBgm(float share, double seconds);

  // What is heard again and again never sounds quite the same twice. `ended` is called when the sound is
  // over, never when sounds are off.
  using Ended = std::function<void()>;
  static void PlaySound(std::string_view address, float volume = 0, bool loop = false, Ended ended = nullptr);
  static void StopSound(std::string_view path);  // one of them, when several are heard
  // What is heard at this moment plays on unheard, until it is called with false.
  static void MuteSounds(bool muted);
  static void LoadLevelSounds();  // those of a level's end, so that their first note comes at once

  // --- the player's switches ---
  static bool IsMusicOn() { return _isMusicOn; }
  static bool AreSoundsOn() { return _areSoundsOn; }
  static void SwitchMusic(bool isOn);
  static void SwitchSounds(bool isOn);
  static void SetMusicVolume(float volume);
  static void SetSoundVolume(float volume);

  static void Reset();

 private:
  static engine::Task<> BeginMusic(std::string address, float volume);
  static engine::AudioChannel* Music();  // null when the scene has none
  static void ReportFirstSwitch();
  static float PitchOf(std::string_view sound);

  static engine::Ref<SceneSounds> _sounds;
  static bool _isMusicOn, _areSoundsOn;
  static float _musicVolume, _soundVolume;
  static float _fullMusic;  // how loud the running piece is when nothing dims it
  static size_t _repeats;
};

}  // namespace game
