#include "app/timers/CountDownTimer.h"
#include "app/timers/RoutineUtil.h"
#include "app/timers/Timer.h"
#include "base/Clock.h"
#include "framework/FreshGame.h"

using namespace game;
using engine::Clock;
using engine::Object;

namespace {

struct TimerTest : FreshGame {
  int rings = 0;
  engine::Action<> ring = [this] { ++rings; };
  // Frames of 0.1 seconds.
  int RingsAfter(double seconds) {
    for (int i = 0; i < std::lround(seconds * 10); ++i) Frame(0.1);
    return std::exchange(rings, 0);
  }
};
struct Crab : engine::Component {};

}  // namespace

TEST_F(TimerTest, RingsOnceOrAgainAndAgain) {
  Timer::Register(0, ring);
  EXPECT_EQ(RingsAfter(0.1), 1);
  Timer::Register(1, ring);
  EXPECT_EQ(RingsAfter(0.9), 0);
  EXPECT_EQ(RingsAfter(2), 1);
  auto looped = Timer::Register(1, ring, {.isLooped = true});
  EXPECT_EQ(RingsAfter(3), 3);
  looped->Cancel();
  EXPECT_EQ(RingsAfter(3), 0);
}

TEST_F(TimerTest, PausedTimeDoesNotCount) {
  auto timer = Timer::Register(5, ring);
  RingsAfter(2);
  timer->Pause();
  EXPECT_EQ(RingsAfter(10), 0);
  EXPECT_NEAR(timer->GetTimeElapsed(), 2, 1e-6);
  timer->Resume();
  EXPECT_EQ(RingsAfter(2.9), 0);
  EXPECT_EQ(RingsAfter(0.2), 1);
}

TEST_F(TimerTest, ARealTimeTimerGoesOnWhenTheGameStands) {
  Timer::Register(1, ring);
  Timer::Register(1, ring, {.usesRealTime = true});
  Clock::SetScale(0);
  EXPECT_EQ(RingsAfter(2), 1);
}

TEST_F(TimerTest, ATimerEndsWithItsOwner) {
  Crab& crab = Object::Make("crab").Add<Crab>();
  auto timer = Timer::Register(1, ring, {.owner = &crab});
  crab.Owner().Destroy();
  EXPECT_EQ(RingsAfter(2), 0);
  EXPECT_TRUE(timer->IsDone());
}

// The last update may be the one that changes somebody's mind.
TEST_F(TimerTest, ATimerThatEndsInItsOwnUpdateDoesNotRing) {
  std::shared_ptr<Timer> timer;
  auto cancel = [&](double seconds) {
    if (seconds >= 1) timer->Cancel();
  };
  timer = Timer::Register(1, ring, {.onUpdate = cancel});
  Crab& crab = Object::Make("crab").Add<Crab>();
  auto destroy = [&](double seconds) {
    if (seconds >= 1) crab.Owner().Destroy();
  };
  Timer::Register(1, ring, {.owner = &crab, .onUpdate = destroy});
  EXPECT_EQ(RingsAfter(2), 0);
}

TEST_F(TimerTest, AFailingCallbackRingsNoMoreThanOnce) {
  Timer::Register(0, [this] {
    ++rings;
    throw std::runtime_error("rusty bell");
  });
  Timer::Register(0, ring);
  EXPECT_EQ(RingsAfter(1), 2);
}

TEST_F(TimerTest, CountedRuns) {
  std::vector<int> runs;
  auto count = [&](int run, Timer*) { runs.push_back(run); };
  auto RunsAfter = [&](double seconds) {
    RingsAfter(seconds);
    return runs;
  };
  TimerExtensions::Register(0, 3, 1, count);
  EXPECT_EQ(runs, std::vector{1});
  EXPECT_EQ(RunsAfter(5), (std::vector{1, 2, 3}));
  runs.clear();
  EXPECT_EQ(TimerExtensions::Register(0, 1, 1, count), nullptr);
  TimerExtensions::Register(1, 2, 0.5, count);
  EXPECT_EQ(RunsAfter(0.9), std::vector{1});
  EXPECT_EQ(RunsAfter(5), (std::vector{1, 1, 2}));
}

TEST_F(TimerTest, ACountDownTellsEachSecond) {
  std::vector<int> told;
  std::optional<CountDownTimer> timer;
  auto tick = [&](int left) { told.push_back(left); };
  timer.emplace(3, ring, tick);
  EXPECT_EQ(told, std::vector{3});
  EXPECT_EQ(RingsAfter(2.9), 0);
  EXPECT_EQ(RingsAfter(0.2), 1);
  EXPECT_EQ(std::exchange(told, {}), (std::vector{3, 2, 1, 0}));

  timer->CountDown(2);
  timer->Pause();
  RingsAfter(2.1);
  timer->GoOn();
  RingsAfter(1);
  EXPECT_EQ(std::exchange(told, {}), (std::vector{2, 2, 2, 1}));
  timer->Cancel();
  EXPECT_EQ(RingsAfter(3), 0);

  timer.emplace(
      1, [&] { timer.reset(); }, tick);
  RingsAfter(2);
  EXPECT_FALSE(timer);
}

TEST_F(TimerTest, ADelayedActionOutlivesTheSceneOrEndsWithItsContext) {
  Crab& crab = Object::Make("crab").Add<Crab>();
  RoutineUtil::DoDelayByContext(crab, 1, ring);
  RoutineUtil::DoDelayAction(1, ring);
  Frame(0.1);
  crab.Owner().Destroy();
  EXPECT_EQ(RingsAfter(2), 1);
}
