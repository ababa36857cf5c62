/*
 * Plays the bike rescue in phases that share one ride position. Prepare() freezes the lever and
 * takes up the place where the puffin stands; Arrive() rides him to the light, frees the lever and
 * lets play begin; from then on PlayFrame() moves him by the lever's angle. It ends with a fall
 * into the sea or with a green light and a ride out of sight, and both ends go on only if Decide()
 * agrees. Ride holds his place across the screen, which Place() turns into an offset from the
 * lever.
 */
#include "minigames/bike/BikeStory.h"

#include <array>
#include <utility>

#include "base/Clock.h"
#include "minigames/lever/Lever.h"
#include "minigames/lever/SinkingWorld.h"
#include "modes/minigames/MiniGameHub.h"
#include "motion/Skeleton.h"
#include "motion/Tween.h"
#include "scene/Object.h"
#include "services/audio/ManagerAudio.h"

using namespace engine;

namespace game {

namespace {

constexpr std::array<std::string_view, 3> fishes = {"fish1", "fish2", "fish3"};
constexpr std::array<std::string_view, 4> ridingSounds = {"bike_forward", "bike_backward", "scared_01-1",
                                                          "scared_01-2"};
constexpr float deck = 210;            // the height on which he rides
constexpr float outOfSight = 620;      // on a phone
constexpr float farAway = 1000;        // out of sight on the widest window
constexpr double longestWait = 5;      // for a level lever
constexpr double divesAfter = 0.5;     // seconds of his fall
constexpr double splashAfter = 0.1;    // from there
constexpr double looksRoundFor = 0.7;  // in his lifebuoy
constexpr double comesUpAfter = 0.7;   // from there

void BeQuiet() {
  for (std::string_view sound : ridingSounds) ManagerAudio::StopSound(sound);
}

}  // namespace

Skeleton& BikeStory::Figure(std::string_view name) const { return Owner().Part<Skeleton>(name); }

void BikeStory::Prepare() {
  _puffin = Owner().Part<Skeleton>("Lever/puffin");
  // His own position counts from the lever, the ride's from the canvas: with the lever at 50 and
  // him at -400 the ride starts at -350, and Place() gives back -400. The speed has to be set
  // afterwards, because a new Ride begins with the usual one.
  _ride = Ride(TheLever().Owner().Position().x + _puffin->Owner().Position().x);
  _ride.SetSeconds(MiniGameHub::Instance().lever.Difficulty().StaminaSeconds());
  TheLever().Freeze();
}

// He rides on the lever and leans with it, also where it has not begun yet.
void BikeStory::Place() { _puffin->Owner().place.offset.x = _ride.At() - TheLever().Owner().Position().x; }

void BikeStory::Cycle(std::string_view how, bool loops) {
  // PlayFrame() asks for a cycle in each frame; without this line the looping sounds would be
  // stopped and started anew each time.
  if (IsDoing(*_puffin, how)) return;
  Act(*_puffin, how, loops);
  BeQuiet();
  if (how == "bike_forward") {
    if (!std::exchange(_hasRung, true)) ManagerAudio::PlaySound("bike_ring");
    ManagerAudio::PlaySound("bike_forward", 0, true);
  } else if (how == "bike_backward") {
    ManagerAudio::PlaySound("bike_backward", 0, true);
    ManagerAudio::PlaySound("scared_01-2");
  } else if (how == "bike_drop") {
    ManagerAudio::PlaySound("scared_01-1");
  }
}

// --- the way there ---

void BikeStory::Begin() { Run(Arrive()); }

Task<> BikeStory::Arrive() {
  Cycle("bike_forward");
  for (bool isWhole = true; _ride.At() < Ride::light; co_await NextFrame()) {
    // The exchange lets the jetty break once, in the first frame that finds him beyond -200.
    if (_ride.At() > Ride::jettyBreaks && std::exchange(isWhole, false)) BreakJetty();
    _ride.Hurry(static_cast<float>(Clock::Step()));
    Place();
  }
  Cycle("bike_wait");
  // The lever is freed only when he has reached the light, so play starts with him at 200 or one
  // step past it.
  TheLever().Free();
  Play();
}

void BikeStory::BreakJetty() {
  ManagerAudio::PlaySound("wood_bridge_broke");
  // The fish come up only when the jetty has finished breaking, and each begins to idle after its
  // own appearance.
  Act(Figure("jetty"), "wood_bridge_broke", false, [this] {
    Owner().Part("jetty").Hide();
    for (std::string_view fish : fishes) {
      Owner().Part(fish).Show();
      Act(Figure(fish), "fish_appear", false, [this, fish] { Act(Figure(fish), "fish_idle"); });
    }
  });
}

// --- on the lever ---

void BikeStory::PlayFrame(float seconds) {
  using enum Ride::Doing;
  // The danger is judged by where the last frame left him, before this frame's move.
  Warn(_ride.IsInDanger());
  float lever = TheLever().Angle();
  World().isHeld = Ride::RollsAt(lever);
  Ride::Doing doing = _ride.Move(lever, seconds);
  // Fall() gives him another parent and position, so Place() must not run after it.
  if (doing == Falls) return Fall();
  Place();
  Tempt(doing == RollsBack);
  // Treading shares the forward cycle with riding: at the light he pedals on a lever at 10 degrees
  // and waits on one at 3.
  Cycle(doing == RollsBack ? "bike_backward" : doing == Waits ? "bike_wait" : "bike_forward");
}

// The fish leap at him while he comes nearer.
void BikeStory::Tempt(bool isNearer) {
  std::string_view what = isNearer ? "fish_jump" : "fish_idle";
  // This has to be asked before Act() changes the animation, so that the leap is heard when it
  // begins and not in each frame. The first fish answers for all three.
  if (isNearer && !IsDoing(Figure(fishes[0]), what)) ManagerAudio::PlaySound(what);
  for (std::string_view fish : fishes) Act(Figure(fish), what);
}

// --- its ends ---

void BikeStory::Fall() {
  if (!Decide(Ending::Lost)) return;
  Object& puffin = _puffin->Owner();
  // He leaves the lever here, so he takes over its angle for the first moment and then straightens
  // up within 0.3 seconds.
  puffin.MoveTo(&Owner().Part("air"));
  puffin.SetPosition({Ride::edge, deck});
  puffin.place.turn = TheLever().Angle();
  Start(Tween::Turn(puffin, 0, 0.3f));
  Cycle("bike_drop", false);
  Run(Splash());
}

// Counted from the fall, he is in the sea after 0.5 seconds, the splash shows at 0.6, the fish
// leave at 1.3 and the ending comes at 2.0.
Task<> BikeStory::Splash() {
  co_await engine::Seconds(divesAfter);
  _puffin->Owner().MoveTo(&Owner().Part("sea"));
  co_await engine::Seconds(splashAfter);
  Owner().Part("splash").Show();
  Act(Figure("splash"), "wood_bridge_broke", false, [this] { Owner().Part("splash").Hide(); });
  co_await engine::Seconds(comesUpAfter);
  ManagerAudio::PlaySound("bike_drop");
  for (std::string_view fish : fishes)
    Act(Figure(fish), "fish_disappear", false, [this, fish] { Owner().Part(fish).Hide(); });
  co_await engine::Seconds(looksRoundFor);
  BeQuiet();
  ShowEnding(true);
}

void BikeStory::TimeIsUp() {
  if (!Decide(Ending::Won)) return;
  ManagerAudio::PlaySound("traffic_light");
  Act(Figure("light"), "traffic_light_change", false, [this] { RideOff(); });
}

// Leaves out the change of the light, for which TimeIsUp() waits before it calls RideOff().
void BikeStory::WinAtOnce() {
  if (Decide(Ending::Won)) RideOff();
}

void BikeStory::RideOff() {
  Act(Figure("light"), "traffic_greenlight_idle");
  ManagerAudio::PlaySound("laugh");
  ManagerAudio::PlaySound("bike_ring");
  Run(RideAway());
}

Task<> BikeStory::RideAway() {
  World().climbs = true;
  Tempt(false);
  double latest = Clock::Game() + longestWait;
  // The time limit keeps a lever that does not settle from holding up the ending.
  co_await Until([this, latest] { return Ride::IsLevel(TheLever().Angle()) || Clock::Game() >= latest; });
  Cycle("bike_forward");
  // From 200, at 300 units a second, he passes 620 after 1.4 seconds, which shows the ending once,
  // and reaches 1000 after about 2.7. He rides on behind the ending so that he also leaves the
  // widest window.
  for (bool isInSight = true; _ride.At() < farAway; co_await NextFrame()) {
    _ride.Hurry(static_cast<float>(Clock::Step()));
    Place();
    if (_ride.At() > outOfSight && std::exchange(isInSight, false)) ShowEnding(true);
  }
  BeQuiet();
}

}  // namespace game
