#include "minigames/laser/LaserStory.h"

#include <array>

#include "base/Clock.h"
#include "minigames/laser/SunLens.h"
#include "minigames/laser/TurtleFear.h"
#include "minigames/lever/Lever.h"
#include "minigames/lever/SinkingWorld.h"
#include "minigames/lever/StaminaBar.h"
#include "modes/minigames/MiniGameHub.h"
#include "motion/Skeleton.h"
#include "scene/Object.h"
#include "services/audio/ManagerAudio.h"

using namespace engine;

namespace game {

namespace {

constexpr float usualStamina = 20;  // seconds, when none are configured
constexpr double whimperPause = 5;
constexpr std::array<std::string_view, 3> whimpers = {"scared_01-1", "scared_01-2", "scared_01-3"};

}  // namespace

Skeleton& LaserStory::Turtle() const { return Owner().Part<Skeleton>("turtle"); }
SunLens& LaserStory::Lens() const { return Owner().Part<SunLens>("lens"); }
StaminaBar& LaserStory::Bar() const { return Owner().Part<StaminaBar>("stamina"); }

float LaserStory::Stamina() const { return Bar().Share(); }

void LaserStory::Prepare() {
  _bears = MiniGameHub::Instance().lever.Difficulty().StaminaSeconds();
  if (_bears <= 0) _bears = usualStamina;
  Act(Turtle(), "oldman_idle_stand");
  _whimper = Run(Whimper());
}

void LaserStory::PlayFrame(float seconds) {
  TurtleFear fear = FearAt(TheLever().Angle());
  World().isHeld = fear == TurtleFear::Burns;
  if (fear == TurtleFear::Burns) return Burn(seconds);
  bool isGreat = fear == TurtleFear::Great;
  Lens().BeFierce(isGreat);
  Warn(isGreat);
  Act(Turtle(), isGreat ? "oldman_idle_scared_02" : "oldman_idle_scared_01");
}

void LaserStory::Burn(float seconds) {
  using enum StaminaBar::Mood;
  _burnt += seconds;
  float left = (_bears - _burnt) / _bears;
  Bar().Set(left, left < 0.333f ? Weak : left <= 0.666f ? Tired : Strong);
  if (left <= 0) Lose();
}

void LaserStory::Lose() {
  if (!Decide(Ending::Lost)) return;
  Owner().Part("smoke").Show();
  Act(Turtle(), "oldman_fail_dead");
  Lens().Hush();
  ManagerAudio::PlaySound("oldman_fail");
  Calm();
  ShowEnding();
}

void LaserStory::TimeIsUp() {
  if (!Decide(Ending::Won)) return;
  Calm();
  Lens().Break();
  ManagerAudio::PlaySound("sigh");
  Act(Turtle(), "oldman_success_alive", false, [this] { ShowEnding(true); });
}

Task<> LaserStory::Whimper() {
  for (;;)
    for (std::string_view sound : whimpers) {
      co_await engine::Seconds(whimperPause);
      if (IsPlaying()) ManagerAudio::PlaySound(sound);
    }
}

void LaserStory::Calm() {
  Stop(_whimper);
  for (std::string_view sound : whimpers) ManagerAudio::StopSound(sound);
}

}  // namespace game
