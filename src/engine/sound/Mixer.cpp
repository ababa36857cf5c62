#include "sound/Mixer.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>
#include <vector>

#include "base/Log.h"
#include "device/Hush.h"
#include "scene/World.h"

namespace engine {

namespace {

constexpr int kBlock = 1024;      // frames the speaker asks for at once, 23 ms
constexpr double kPatience = 1;   // seconds that a speaker may lag behind the game
constexpr double kMoment = 1e-6;  // less than one frame of sound
constexpr float kLoud = 0.7f;     // from here on the mix is pressed together instead of cut off

struct Playing {
  int number;
  double left;  // seconds until it is over for the game
  Voice voice;
  bool IsOver() const { return voice.IsStopped() || (left < kMoment && !voice.What().loops); }
};

struct State {
  // Held for moments only: by the game to change a voice, by the speaker to mix.
  std::mutex lock;
  std::vector<Playing> playing;
  SDL_AudioDeviceID speaker = 0;

  int lastNumber = 0, lastListener = 0;
  std::map<int, Mixer::Listener> listeners;
};

State& The() {
  static State state;
  return state;
}

void With(int number, auto change) {
  std::lock_guard guard(The().lock);
  auto found = std::ranges::find(The().playing, number, &Playing::number);
  if (found != The().playing.end()) change(*found);
}

float Press(float sample) {
  float size = std::abs(sample);
  if (size <= kLoud) return sample;
  return std::copysign(kLoud + (1 - kLoud) * std::tanh((size - kLoud) / (1 - kLoud)), sample);
}

void LetSpeakerRest(bool rests) {
  if (The().speaker) SDL_PauseAudioDevice(The().speaker, rests);
}

void SpeakerAsks(void*, Uint8* bytes, int size) {
  Mixer::Mix({reinterpret_cast<Frame*>(bytes), static_cast<size_t>(size) / sizeof(Frame)});
}

}  // namespace

bool Mixer::OpenSpeaker() {
  State& state = The();
  if (state.speaker) return true;
  SDL_AudioSpec wanted{};
  wanted.freq = AudioClip::rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = kBlock;
  wanted.callback = SpeakerAsks;
  {
    Hush hush;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
      state.speaker = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  }
  if (!state.speaker) {
    Log::Info("No sound: {}", SDL_GetError());
    return false;
  }
  LetSpeakerRest(World::IsAway());
  World::Attend(World::Moment::Pause, [](double) { LetSpeakerRest(true); });
  World::Attend(World::Moment::Resume, [](double) { LetSpeakerRest(false); });
  World::Attend(World::Moment::Reset, [](double) { LetSpeakerRest(false); });
  return true;
}

void Mixer::CloseSpeaker() {
  if (SDL_AudioDeviceID speaker = std::exchange(The().speaker, 0)) SDL_CloseAudioDevice(speaker);
}

int Mixer::Start(const Sound& sound) {
  if (!sound.clip) return 0;
  State& state = The();
  World::Attend(World::Moment::Begin, Advance);
  Voice voice(sound);
  int number = ++state.lastNumber;
  {
    std::lock_guard guard(state.lock);
    state.playing.push_back({number, voice.Length(), std::move(voice)});
  }
  for (auto& [id, listener] : std::map(state.listeners)) listener(sound);
  return number;
}

void Mixer::Stop(int number) {
  With(number, [](Playing& playing) { playing.voice.Stop(); });
}
void Mixer::Pause(int number) {
  With(number, [](Playing& playing) { playing.voice.Pause(); });
}
void Mixer::Resume(int number) {
  With(number, [](Playing& playing) { playing.voice.Resume(); });
}
void Mixer::FadeTo(int number, float volume, double seconds) {
  With(number, [&](Playing& playing) { playing.voice.FadeTo(volume, seconds); });
}
void Mixer::SetLoop(int number, bool loops) {
  With(number, [&](Playing& playing) { playing.voice.SetLoop(loops); });
}

bool Mixer::IsPlaying(int number) {
  bool playing = false;
  With(number, [&](Playing& found) { playing = !found.IsOver() && !found.voice.IsPaused(); });
  return playing;
}

void Mixer::Advance(double seconds) {
  if (World::IsAway()) return;
  State& state = The();
  std::lock_guard guard(state.lock);
  for (Playing& playing : state.playing) {
    const Voice& voice = playing.voice;
    if (voice.IsPaused() && !voice.IsStopped()) continue;
    playing.left -= seconds;
    if (playing.left <= 0 && voice.What().loops && !voice.IsStopped()) playing.left += voice.Length();
  }
  // What is over for the game may still ring in the speaker. Forgetting it here, not there, keeps the
  // speaker's thread free of everything slow.
  std::erase_if(state.playing, [&](const Playing& playing) {
    return playing.IsOver() &&
           (!state.speaker || playing.voice.IsSilentForGood() || playing.left < -kPatience);
  });
}

void Mixer::Mix(std::span<Frame> into) {
  std::ranges::fill(into, Frame{});
  std::lock_guard guard(The().lock);
  for (Playing& playing : The().playing) playing.voice.AddTo(into);
  for (Frame& frame : into) frame = {Press(frame.left), Press(frame.right)};
}

int Mixer::Listen(Listener listener) {
  The().listeners[++The().lastListener] = std::move(listener);
  return The().lastListener;
}
void Mixer::Unlisten(int id) { The().listeners.erase(id); }

void Mixer::Reset() {
  State& state = The();
  std::lock_guard guard(state.lock);
  state.playing.clear();
  state.listeners.clear();
}

}  // namespace engine
