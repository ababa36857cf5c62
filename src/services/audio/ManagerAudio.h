#pragma once
#include <functional>
#include <string_view>

#include "base/Ref.h"
#include "scene/Object.h"

namespace game {

class SceneSounds;

// What the player hears. Music and sounds are known by name ("bg", "sound_ButtonDown") or by the long path of
// a bundle that ends in it. The player has a switch for each of the two. A volume of 0 stands for the one
// that is set.
class ManagerAudio {
 public:
  // Each scene calls it with its screen's object: sounds come from there and end with it.
  static void InitData(engine::Object& root);

  // Goes on in a loop until the scene ends or has another piece.
  static void PlayMusic(std::string_view address, float volume = 0);
  static void PlayMusicByAssetBundle(std::string_view path, float volume = 0) { PlayMusic(path, volume); }
  static void PauseBgm();  // while an ad is shown
  static void ResumeBgm();
  // To that share of its loudness: 0 is silence. ResumeBgm brings all of it back.
  static void FadeBgm(float share, double seconds);

  // What is heard again and again never sounds quite the same twice. `ended` is called when the sound is
  // over, never when sounds are off.
  using Ended = std::function<void()>;
  static void PlaySound(std::string_view address, float volume = 0, bool loop = false, Ended ended = nullptr);
  static void PlaySoundByAssetBundle(std::string_view path, float volume = 0, bool loop = false,
                                     Ended ended = nullptr) {
    PlaySound(path, volume, loop, std::move(ended));
  }
  static void StopSound(std::string_view path);  // one of them, when several are heard
  // What is heard at this moment plays on unheard, until it is called with false.
  static void MuteSounds(bool muted);
  static bool LoadSound(std::string_view address);  // so that its first note comes at once
  static void LoadLevelSounds();                    // those of a level's end

  // --- the player's switches ---
  static bool GetMusicEnabled() { return _musicEnabled == "on"; }
  static bool GetSoundEnabled() { return _soundEnabled == "on"; }
  static void SetMusicOn(bool isInit = false);
  static void SetMusicOff();
  static void SetSoundOn(bool isInit = false);
  static void SetSoundOff();
  static void SetMusicVolume(float volume);
  static void SetSoundVolume(float volume);

  static void Reset();

 private:
  static void ReportFirstSwitch();
  static float PitchOf(std::string_view sound);

  static engine::Ref<SceneSounds> _sounds;
  static std::string _musicEnabled, _soundEnabled;
  static float _musicVolume, _soundVolume;
  static float _fullMusic;  // how loud the running piece is when nothing dims it
  static size_t _repeats;
};

}  // namespace game
