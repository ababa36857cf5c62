/*
 * Turns the gull's remaining strength into what is seen and heard. PlayFrame() drains it and
 * TakeWater() refills it; ShowHowHeIs() then sets the bar, and on a change of state also the
 * flames, the gull and the warning. Losing follows from an empty measure, winning from TimeIsUp(),
 * and both go on only if Decide() agrees. The endings are chains of callbacks, in which each
 * animation starts the next.
 */
#include "minigames/fire/FireStory.h"

#include <functional>
#include <utility>

#include "buses/MessageQueue.h"
#include "minigames/fire/Flames.h"
#include "minigames/fire/Hydrant.h"
#include "minigames/fire/RainCloud.h"
#include "minigames/fire/WaterFlight.h"
#include "minigames/lever/StaminaBar.h"
#include "modes/minigames/MiniGameHub.h"
#include "motion/Tween.h"
#include "scene/Object.h"
#include "services/audio/ManagerAudio.h"

using engine::Tween;
using engine::Tweens;
using engine::Vec2;

namespace game {

// What the gull does, and what is heard of him.
struct FireStory::Feeling {
  // The flag goes to Act() as its loop argument; a feeling that does not last can lead on to a
  // next step.
  std::string_view animation, sound;
  bool lasts = true;
};

namespace {

constexpr std::string_view trembling = "scared_01-3", calling = "scared_01-2", hotFeet = "scared_01-1";

}  // namespace

void FireStory::Prepare() {
  MessageQueue::SubscribeAlone<Vec2>(
      BlocksMessage::WaterBlockCollect, [this](const Vec2& from) { TakeWater(from); }, &Owner());
  const LeverDifficulty& difficulty = MiniGameHub::Instance().lever.Difficulty();
  _gull = Endurance(difficulty.StaminaSeconds(), difficulty.RecoverySeconds());
  // Nothing has been shown yet, so this first call counts as a change and sets flames, gull and
  // warning too.
  ShowHowHeIs();
}

void FireStory::GoesOn() { Owner().Part<Hydrant>("hydrant").BeHeard(true); }
void FireStory::StandsStill() { Owner().Part<Hydrant>("hydrant").BeHeard(false); }

void FireStory::PlayFrame(float seconds) {
  _gull.Drain(seconds);
  ShowHowHeIs();
}

void FireStory::TakeWater(Vec2 from) {
  // The strength comes at once, while the hop and the ducking flames wait until the water lands.
  _gull.Drink();
  auto& hydrant = Owner().Part<Hydrant>("hydrant");
  hydrant.Gush();
  Owner().Part<WaterFlight>("water").Begin(from, [this, &hydrant](bool isMoreToCome) {
    // With several waters in the air the jet stays strong until the last one has landed. The
    // callback refers to the hydrant itself, which therefore has to outlive the flights.
    if (!isMoreToCome) hydrant.Trickle();
    EnjoyWater();
  });
}

// The flames duck, and the gull hops.
void FireStory::EnjoyWater() const {
  constexpr std::string_view hop = "gullHop";
  constexpr float height = 34, seconds = 0.13f;
  // Water may still land after the end is decided, and a hop would then disturb the closing
  // animations.
  if (Decided() != Ending::None) return;
  Owner().Part<Flames>("flames").Duck();
  if (Tweens::IsRunning(hop)) return;
  Start(Tween::MoveY(Owner().Part("gull"), height, seconds).By().ThereAndBack().Times(2).Named(hop));
}

void FireStory::ShowHowHeIs() {
  using enum Endurance::State;
  struct Look {
    StaminaBar::Mood bar;
    Flames::Size flames;
    Feeling gull;
  };
  // The order is that of Endurance::State. Lost has no entry, so it must be sorted out before the
  // table is read.
  static constexpr Look looks[] = {
      {StaminaBar::Mood::Strong, Flames::Size::Weak, {"man_tremble", trembling}},
      {StaminaBar::Mood::Tired, Flames::Size::Medium, {"man_yell", calling}},
      {StaminaBar::Mood::Weak, Flames::Size::Strong, {"man_fire_strong", hotFeet}}};
  Endurance::State now = _gull.Now();
  if (now == Lost) return Lose();
  const Look& look = looks[static_cast<size_t>(now)];
  Owner().Part<StaminaBar>("stamina").Set(_gull.Share(), look.bar);
  // The bar above moves in each frame, but what follows would start the gull's sound anew each
  // time, so it runs only on a change.
  if (std::exchange(_shown, now) == now) return;
  Owner().Part<Flames>("flames").Become(look.flames);
  Feel(look.gull);
  Warn(now != Calm);
}

void FireStory::Feel(const Feeling& feeling, std::function<void()> then) const {
  // Any of the three may still be playing from the last feeling.
  for (std::string_view sound : {trembling, calling, hotFeet}) ManagerAudio::StopSound(sound);
  ManagerAudio::PlaySound(feeling.sound);
  Act(Owner().Part<engine::Skeleton>("gull"), feeling.animation, feeling.lasts, std::move(then));
}

void FireStory::Lose() {
  if (!Decide(Ending::Lost)) return;
  // ShowHowHeIs() turned off to here before it set the bar, which would otherwise keep its last
  // small rest.
  Owner().Part<StaminaBar>("stamina").Set(0, StaminaBar::Mood::Weak);
  Owner().Part<Flames>("flames").Become(Flames::Size::Leaping);
  Feel({"man_fail", calling, false}, [this] { ShowEnding(true); });
}

void FireStory::TimeIsUp() {
  if (!Decide(Ending::Won)) return;
  Feel({"man_tremble", trembling});
  // The rain has to end before the flames go out, and they before the gull sighs; only then does
  // the ending show.
  Owner().Part<RainCloud>("rain").Appear([this] {
    Owner().Part<Flames>("flames").GoOut([this] {
      Feel({"man_fire_disappear", "sigh", false}, [this] { ShowEnding(true); });
    });
  });
}

}  // namespace game
