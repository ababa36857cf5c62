#include "depth/DepthView.h"
#include "framework/FreshTouch.h"
#include "input/TouchManager.h"
#include "input/Touches.h"

using namespace game;
using engine::Object;
using engine::Touches;

namespace {

using Words = std::vector<std::string>;

struct TouchTest : FreshTouch {
  Words heard;
  TouchFinger last;

  void SetUp() override {
    FreshTouch::SetUp();
    Listen(TouchManager::OnTouchDown, "down");
    Listen(TouchManager::OnTouchMove, "move");
    Listen(TouchManager::OnTouchUp, "up");
    Listen(TouchManager::OnTouchTap, "tap");
    Listen(TouchManager::OnTouchSwipe, "swipe");
  }
  void Listen(TouchManager::FingerEvent& event, std::string word) {
    event.Add([this, word](TouchFinger& finger) {
      heard.push_back(finger.index == 0 ? word : word + std::to_string(finger.index));
      last = finger;
    });
  }
  Words Pass(double seconds = 0.01) {
    Frame(seconds);
    TouchManager::InputManagerLoop();
    return std::exchange(heard, {});
  }
  Words Press(float distance, double seconds, double pause = 0) {
    Pass();
    Pass(pause);
    Touches::Down(7, {100, 100});
    Pass();
    Pass(seconds);
    Touches::Up(7, {100 + distance, 100});
    return Pass();
  }
};

}  // namespace

TEST_F(TouchTest, APressIsATapASwipeOrNeither) {
  EXPECT_EQ(Press(0, 0.3), (Words{"up", "tap"}));
  EXPECT_EQ(Press(49, 0.3), (Words{"move", "up", "tap"}));
  EXPECT_EQ(last.tapCount, 2);
  EXPECT_EQ(Press(0, 0.3, 0.6), (Words{"up", "tap"}));
  EXPECT_EQ(last.tapCount, 1);
  EXPECT_EQ(Press(50, 0.3), (Words{"move", "up", "swipe"}));
  EXPECT_EQ(last.tapCount, 0);
  EXPECT_EQ(Press(0, 0.6), Words{"up"});
  engine::Stage::Resize({540, 960}, 800);  // four times as fine: the same hand crosses more pixels
  EXPECT_EQ(Press(99, 0.3), (Words{"move", "up", "tap"}));
}

TEST_F(TouchTest, EachFingerIsToldInItsTurn) {
  Touches::Down(3, {10, 10});
  Touches::Down(4, {20, 20});
  EXPECT_EQ(Pass(), (Words{"down", "down1"}));
  Touches::Move(4, {25, 20});
  Touches::Up(3, {10, 10});
  EXPECT_EQ(Pass(), (Words{"up", "tap", "move1"}));
}

TEST_F(TouchTest, AFingerHoldsTheTopmostThingItCameDownOn) {
  Object& block = Square({100, 100}, 80);
  block.place.scale = {2, 2};
  Touchable::GetTouchable(block).objectID = 42;
  Touches::Down(1, {120, 140});
  Pass();
  ASSERT_TRUE(last.touchable);
  EXPECT_EQ(std::any_cast<int>(last.touchable->objectID), 42);
  EXPECT_EQ(last.TouchPosition(), (engine::Vec2{10, 20}));
  Touches::Move(1, {400, 140});
  Pass();
  EXPECT_EQ(last.StartDragDelta(), (engine::Vec2{280, 0}));
  Touches::Up(1, {400, 140});
  Pass();

  Square({100, 100}, 300);  // a veil above the board
  Touches::Down(1, {120, 140});
  Pass();
  EXPECT_FALSE(last.touchable);
  EXPECT_TRUE(last.startFromUI);
}

TEST_F(TouchTest, AFingerPointsIntoASpaceWithDepth) {
  TouchFinger finger{.screenPosition = {3, 4}};
  EXPECT_EQ(finger.GetRay().direction, engine::Vec3()) << "there is none";
  Object::Make("space").Add<engine::DepthView>().distance = 12;
  engine::Vec3 way = finger.GetRay().direction * 13;
  EXPECT_NEAR((way - engine::Vec3{3, 4, -12}).Length(), 0, 1e-4f);
  EXPECT_EQ(finger.GetStartRay().direction, (engine::Vec3{0, 0, -1}));
}

TEST_F(TouchTest, NothingIsToldWhileItIsLocked) {
  TouchManager::Disable();
  TouchManager::Disable();
  Touches::Down(1, {10, 10});
  TouchManager::Enable();
  EXPECT_EQ(Pass(), Words{});
  TouchManager::Enable();
  EXPECT_EQ(Pass(), Words{"down"});
}

// A dialog that opens under one finger must not leave the block under the other one hanging in the air.
TEST_F(TouchTest, WhoLocksItDoesNotKeepTheOthersFromHearingOfThisFrame) {
  TouchManager::OnTouchUp.Add([](TouchFinger& finger) {
    if (finger.index == 0) TouchManager::Disable();
    throw std::runtime_error("slipped");
  });
  Touches::Down(3, {10, 10});
  Touches::Down(4, {20, 20});
  Pass();
  Touches::Up(3, {10, 10});
  Touches::Up(4, {20, 20});
  EXPECT_EQ(Pass(), (Words{"up", "up1"}));
}

TEST_F(TouchTest, ACameraIsChosenWhenItIsFirstNeeded) {
  Touchable& early = Touchable::GetTouchable(Square({100, 100}, 80));
  early.ToLocal({});
  Touchable::SetGlobalCamera([](engine::Vec2 screen) { return screen * 2; });
  Touchable& late = Touchable::GetTouchable(Square({100, 100}, 80));
  EXPECT_EQ(early.ToLocal({110, 100}), (engine::Vec2{10, 0}));
  EXPECT_EQ(late.ToLocal({110, 100}), (engine::Vec2{220, 200}));
  late.canvasCamera = [](engine::Vec2 screen) { return screen; };
  EXPECT_EQ(late.ToLocal({110, 100}), (engine::Vec2{110, 100}));
}

TEST_F(TouchTest, IdlenessIsToldAgainAndAgain) {
  int idle = 0;
  TouchManager::OnIdle.Add([&] { ++idle; });
  TouchManager::SetIdleTimeout(0.2f);
  for (int i = 0; i < 23; ++i) Pass(0.1);
  EXPECT_EQ(idle, 2);
  Touches::Down(1, {10, 10});
  for (int i = 0; i < 20; ++i) Pass(0.1);
  EXPECT_EQ(idle, 2);
}
