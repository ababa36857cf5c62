#include "services/audio/ManagerAudio.h"

#include <algorithm>
#include <iterator>

#include "app/Resets.h"
#include "services/audio/SceneSounds.h"
#include "sound/AudioClip.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Reports.h"
#include "state/player/Milestones.h"
#include "state/player/PlayerSwitches.h"

namespace game {

namespace {

constexpr std::string_view musicVolumeKey = "MUSIC_VOLUME";
constexpr std::string_view soundKey = "SOUND_ON_OFF";
constexpr std::string_view soundVolumeKey = "SOUND_VOLUME";
constexpr double backSeconds = 0.6;  // in which dimmed music comes back

}  // namespace

using engine::AudioChannel;
using engine::AudioClips;

engine::Ref<SceneSounds> ManagerAudio::_sounds;
std::string ManagerAudio::_musicEnabled = "on", ManagerAudio::_soundEnabled = "on";
float ManagerAudio::_musicVolume = 1, ManagerAudio::_soundVolume = 1, ManagerAudio::_fullMusic = 1;
size_t ManagerAudio::_repeats = 0;

void ManagerAudio::InitData(engine::Object& root) {
  Resets::Add(&Reset);
  if (ManagerLocalData::HaveData(PlayerSwitches::musicKey)) {
    _musicEnabled = ManagerLocalData::GetStringData(PlayerSwitches::musicKey);
    _musicVolume = ManagerLocalData::GetFloatData(musicVolumeKey, 0);
    _soundEnabled = ManagerLocalData::GetStringData(soundKey);
    _soundVolume = ManagerLocalData::GetFloatData(soundVolumeKey, 0);
  } else {
    SetMusicOn(true);
    SetSoundOn(true);
    SetMusicVolume(_musicVolume);
    SetSoundVolume(_soundVolume);
  }
  _sounds = root.Add<SceneSounds>();
}

// --- music ---

void ManagerAudio::PlayMusic(std::string_view address, float volume) {
  if (!_sounds) return;
  AudioChannel& music = _sounds->BeginMusic();
  music.SetMute(!GetMusicEnabled());
  music.SetClip(AudioClips::Find(address));
  music.SetLoop(true);
  _fullMusic = volume > 0 ? volume : _musicVolume;
  music.SetVolume(_fullMusic);
  music.Play();
  if (!GetMusicEnabled()) music.Pause();
}

void ManagerAudio::PauseBgm() {
  AudioChannel* music = _sounds ? _sounds->Music() : nullptr;
  if (music && music->IsPlaying()) music->Pause();
}

void ManagerAudio::ResumeBgm() {
  AudioChannel* music = _sounds ? _sounds->Music() : nullptr;
  if (!music) return;
  if (!music->IsPlaying()) music->Play();
  music->FadeTo(_fullMusic, backSeconds);
}

void ManagerAudio::FadeBgm(float share, double seconds) {
  AudioChannel* music = _sounds ? _sounds->Music() : nullptr;
  if (!music) return;
  if (share > 0 && !music->IsPlaying() && GetMusicEnabled()) {
    music->SetVolume(0);
    music->Play();
  }
  music->FadeTo(share * _fullMusic, seconds);
}

// --- sounds ---

void ManagerAudio::PlaySound(std::string_view address, float volume, bool loop, Ended ended) {
  if (!GetSoundEnabled() || !_sounds) return;
  if (auto clip = AudioClips::Find(address))
    _sounds->Play(std::move(clip), volume > 0 ? volume : _soundVolume, PitchOf(address), loop,
                  std::move(ended));
}

// Wood, pebbles and water may be a little higher or lower; what plays notes must stay in tune.
float ManagerAudio::PitchOf(std::string_view sound) {
  constexpr std::string_view noises[] = {"userMove", "blockDown", "blockUp", "numChange", "sound_ButtonDown"};
  constexpr float pitches[] = {1, 1.04f, 0.97f, 1.02f, 0.95f};
  if (std::ranges::find(noises, sound) == std::end(noises)) return 1;
  return pitches[_repeats++ % std::size(pitches)];
}

void ManagerAudio::StopSound(std::string_view path) {
  auto clip = _sounds ? AudioClips::Find(path) : nullptr;
  if (clip) _sounds->StopFirst(*clip);
}

void ManagerAudio::MuteSounds(bool muted) {
  if (_sounds) _sounds->Mute(muted);
}

bool ManagerAudio::LoadSound(std::string_view address) { return AudioClips::Find(address) != nullptr; }

void ManagerAudio::LoadDailySound() {
  LoadSound("laugh");
  LoadSound("sound_dc_welldone");
}

// --- the player's switches ---

void ManagerAudio::SetMusicOn(bool isInit) {
  _musicEnabled = "on";
  ManagerLocalData::SetStringData(PlayerSwitches::musicKey, _musicEnabled);
  ManagerLocalData::SaveData();
  if (AudioChannel* music = _sounds ? _sounds->Music() : nullptr) {
    music->SetMute(false);
    ResumeBgm();
  }
  if (!isInit) ReportFirstSwitch();
}

void ManagerAudio::SetMusicOff() {
  _musicEnabled = "off";
  ManagerLocalData::SetStringData(PlayerSwitches::musicKey, _musicEnabled);
  ManagerLocalData::SaveData();
  if (AudioChannel* music = _sounds ? _sounds->Music() : nullptr) {
    music->SetMute(true);
    music->Pause();
  }
  ReportFirstSwitch();
}

void ManagerAudio::SetSoundOn(bool isInit) {
  _soundEnabled = "on";
  ManagerLocalData::SetStringData(soundKey, _soundEnabled);
  ManagerLocalData::SaveData();
  if (!isInit) ReportFirstSwitch();
}

void ManagerAudio::SetSoundOff() {
  _soundEnabled = "off";
  ManagerLocalData::SetStringData(soundKey, _soundEnabled);
  ManagerLocalData::SaveData();
  ReportFirstSwitch();
}

void ManagerAudio::SetMusicVolume(float volume) {
  _musicVolume = volume;
  AudioChannel* music = _sounds ? _sounds->Music() : nullptr;
  _fullMusic = volume;
  if (music && music->IsPlaying()) music->SetVolume(volume);
  ManagerLocalData::SetFloatData(musicVolumeKey, volume);
  ManagerLocalData::SaveData();
}

void ManagerAudio::SetSoundVolume(float volume) {
  _soundVolume = volume;
  ManagerLocalData::SetFloatData(soundVolumeKey, volume);
  ManagerLocalData::SaveData();
}

void ManagerAudio::ReportFirstSwitch() {
  auto& milestones = Milestones::OfLife();
  if (milestones->setting_sound) return;
  Reports::Get().TriggerEvent("setting_sound");
  milestones->setting_sound = true;
  milestones.Store();
}

void ManagerAudio::Reset() {
  _sounds = nullptr;
  _musicEnabled = _soundEnabled = "on";
  _musicVolume = _soundVolume = _fullMusic = 1;
  _repeats = 0;
}

}  // namespace game
