#include <algorithm>

#include "FreshWorld.h"
#include "base/Clock.h"
#include "motion/Tween.h"

using namespace engine;

namespace {

struct TweenTest : FreshWorld {
  Object& bar = Object::Make("bar");
  std::vector<std::string> said;
  std::function<void()> Say(std::string word) {
    return [this, word] { said.push_back(word); };
  }
};
using Words = std::vector<std::string>;

}  // namespace

TEST_F(TweenTest, BeginsWithTheNextFrameAndEndsExactly) {
  bar.SetPosition({10, 0});
  Start(Tween::Move(bar, {20, 5}, 0.2f).After(0.1f).With(Ease::Linear).Then(Say("there")));
  World::Frame(0.05);
  bar.SetPosition({100, 5});  // read when the delay is over
  World::Frame(0.05);
  EXPECT_EQ(bar.Position().x, 100);
  World::Frame(0.1);
  EXPECT_NEAR(bar.Position().x, 60, 0.01);
  EXPECT_TRUE(said.empty());
  World::Frame(0.3);
  EXPECT_EQ(bar.Position(), (Vec2{20, 5}));
  EXPECT_EQ(said, Words{"there"});
}

TEST_F(TweenTest, ARowHappensInOrderEvenWhenAFrameJumpsOverIt) {
  auto row = [&] {
    return Tween::Row(&bar)
        .Call(Say("begin"))
        .Next(Tween::Scale(bar, 2, 0.2f).Then(Say("grown")))
        .Beside(Tween::Fade(bar, 0, 0.1f).Then(Say("gone")))
        .Wait(0.1f)
        .Call(Say("end"))
        .Then(Say("done"));
  };
  Start(row());
  World::Frame(0.01);
  World::Frame(1);
  EXPECT_EQ(said, (Words{"begin", "grown", "gone", "end", "done"}));
  EXPECT_EQ(bar.place.scale.x, 2);
  EXPECT_EQ(bar.alpha, 0);
}

TEST_F(TweenTest, RoundsRepeatAndComeBack) {
  Start(Tween::MoveX(bar, 10, 1).With(Ease::Linear).Times(3).ThereAndBack());
  World::Frame(0.01);
  World::Frame(1.25);
  EXPECT_NEAR(bar.Position().x, 7.4, 0.01);
  World::Frame(5);
  EXPECT_EQ(bar.Position().x, 10);
  Start(Tween::Row(&bar).Next(Tween::MoveX(bar, 1, 0.1f).By()).Call(Say("step")).Endless());
  World::Frame(0.01);
  World::Frame(0.35);
  EXPECT_EQ(said.size(), 3u);
}

TEST_F(TweenTest, StoppingCallsNobodyAndLeavesThingsWhereTheyAre) {
  Object& other = Object::Make("other");
  Start(Tween::MoveX(bar, 10, 1).With(Ease::Linear).Named("nudge").Then(Say("never")));
  Start(Tween::Row(&other).Next(Tween::MoveX(bar, 10, 1)).Then(Say("never")));
  Start(Tween::Fade(other, 0, 1).Then(Say("never")));
  World::Frame(0.01), World::Frame(0.5);
  Tweens::Stop("nudge");
  EXPECT_FALSE(Tweens::IsRunning("nudge"));
  Tweens::Stop(other);
  float x = bar.Position().x;
  World::Frame(2);
  EXPECT_EQ(bar.Position().x, x);
  Start(Tween::MoveX(bar, 99, 0.1f).Then(Say("never")));
  bar.Destroy();
  World::Frame(0.01), World::Frame(1);
  EXPECT_TRUE(said.empty());
  EXPECT_EQ(Tweens::Count(), 0u);
}

TEST_F(TweenTest, TheFirstDueIsTheFirstTold) {
  Start(Tween::Fade(bar, 0, 0.3f).Then(Say("late")));
  Start(Tween::MoveX(bar, 5, 0.1f).Then([this] {
    said.push_back("early");
    Start(Tween::MoveX(bar, 9, 0).Then(Say("next")));
  }));
  Start(Tween::MoveY(bar, 5, 0.1f).Unscaled().Then(Say("unscaled")));
  Clock::SetScale(0);
  World::Frame(0.01), World::Frame(1);
  EXPECT_EQ(said, Words{"unscaled"});
  Clock::SetScale(1);
  World::Frame(1);
  EXPECT_EQ(said, (Words{"unscaled", "early", "late"}));
  World::Frame(0.01);
  EXPECT_EQ(said.back(), "next");
}

// A hint that the player's touch ends, a count-down that closes its dialog: what was still to come doesn't.
TEST_F(TweenTest, WhoeverIsCalledMayEndWhatCallsHim) {
  int row = 0;
  row = Start(Tween::Row(&bar)
                  .Call([&] { Tweens::Stop(row); })
                  .Call(Say("never"))
                  .Next(Tween::Row().Call(Say("never")))
                  .Then(Say("never")));
  Object& other = Object::Make("other");
  Start(Tween::Row()
            .Call([&] { other.Destroy(); })
            .Next(Tween::Fade(other, 0, 0.1f).Then(Say("never")))
            .Call(Say("the row goes on")));
  World::Frame(0.01), World::Frame(1);
  EXPECT_EQ(said, Words{"the row goes on"});
  EXPECT_EQ(Tweens::Count(), 0u);
}

TEST_F(TweenTest, APausedTweenGoesOnWhereItStood) {
  int number = Start(Tween::MoveX(bar, 10, 1).With(Ease::Linear));
  World::Frame(0.25);
  Tweens::Pause(number);
  World::Frame(5);
  EXPECT_NEAR(bar.Position().x, 2.5, 0.01);
  Tweens::Resume(number);
  World::Frame(0.25);
  EXPECT_NEAR(bar.Position().x, 5, 0.01);
}

TEST_F(TweenTest, ThingsFlyAlongPathsAndStandStillAfterAShake) {
  Path bend = Path::Smooth({{0, 0}, {100, 100}, {200, 0}});
  EXPECT_NEAR(bend.At(0.5f).x, 100, 0.1);
  EXPECT_NEAR(bend.At(0.5f).y, 100, 0.1);
  EXPECT_GT(bend.At(0.25f).y, 50);  // rounder than the straight way
  Start(Tween::Along(bar, Path::Straight({{0, 0}, {30, 0}, {30, 10}}), 1).With(Ease::Linear));
  World::Frame(0.5);
  EXPECT_NEAR(bar.Position().x, 20, 0.1);  // at even speed round the corner
  World::Frame(1);
  EXPECT_EQ(bar.Position(), (Vec2{30, 10}));

  Start(Tween::Shake(bar, {20, 20}, 0.5f));
  float farthest = 0;
  for (int i = 0; i < 60; ++i) {
    World::Frame(0.01);
    farthest = std::max(farthest, (bar.Position() - Vec2{30, 10}).Length());
  }
  EXPECT_GT(farthest, 5);
  EXPECT_LE(farthest, 20);
  EXPECT_NEAR((bar.Position() - Vec2{30, 10}).Length(), 0, 1e-3);
}
