#pragma once
#include <functional>
#include <span>

#include "sound/Voice.h"

namespace engine {

// Everything that is being heard, mixed for the phone's speaker. The game's own clock decides when a sound is
// over, so that a round goes the same way with and without a speaker. While the player is elsewhere nothing
// is heard and nothing moves on.
class Mixer {
 public:
  // Sound comes out from now on. False when this machine has no speaker: the game then goes on silently.
  static bool OpenSpeaker();
  static void CloseSpeaker();

  // The number names the started voice; 0 without a clip. A voice that is over needs no farewell.
  static int Start(const Sound& sound);
  static void Stop(int voice);
  static void Pause(int voice);
  static void Resume(int voice);
  static void FadeTo(int voice, float volume, double seconds);
  static void SetLoop(int voice, bool loops);
  static bool IsPlaying(int voice);  // neither paused nor over

  // Time that passes in the game; the world's frames call it.
  static void Advance(double seconds);
  // What is heard next. The speaker asks for it on its own thread.
  static void Mix(std::span<Frame> into);

  // Hears of every started sound.
  using Listener = std::function<void(const Sound&)>;
  static int Listen(Listener listener);
  static void Unlisten(int id);

  static void Reset();  // silence, nobody listening; an open speaker stays open
};

}  // namespace engine
