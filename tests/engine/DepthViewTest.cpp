#include "EngineKinds.h"
#include "FreshWorld.h"
#include "canvas/Stage.h"
#include "depth/DepthView.h"
#include "depth/Model.h"

using namespace engine;

struct DepthViewTest : FreshWorld {
  bool kinds = (AddEngineKinds(), true);
  Object& canvas = Make(R"(
    <object name="canvas" size="1080 1920"><Canvas/>
      <object name="space"><DepthView distance="10" target="4 5" aside="0 6"/>
        <object name="back" at="4 5" size="2 1"><Model front="-2" depth="1" catches="yes"/></object>
        <object name="low" at="4 3" size="2 1"><Model depth="2" catches="yes"/></object>
        <object name="high" at="4 4" size="2 1"><Model depth="2" catches="yes"/></object>
      </object>
      <object name="flat"><FlatInDepth space="space"/><object name="corner" at="464 580"/></object>
    </object>)");
  // What a finger takes hold of at this point of the plane.
  std::string Touched(Vec2 point) {
    auto hits = Stage::Hits(canvas.Child("space")->ToScreen() * point);
    return hits.empty() ? "" : hits.front()->Owner().Name();
  }
};

TEST_F(DepthViewTest, AFingerTakesWhatItSees) {
  EXPECT_EQ(Touched({4, 3}), "low");
  EXPECT_EQ(Touched({4, 3.6f}), "high") << "it hides the other's upper side";
  EXPECT_EQ(Touched({4, 5}), "high") << "its upper side, seen from above";
  EXPECT_EQ(Touched({4, 6}), "back") << "what lies farther back is seen higher up";
  EXPECT_EQ(Touched({4, 7}), "");
  EXPECT_EQ(Touched({5.5f, 3}), "");
}

TEST_F(DepthViewTest, WhatIsFlatLiesOnThePlane) {
  for (Vec2 pixels : {Vec2{1080, 1920}, Vec2{1080, 2340}, Vec2{1200, 1600}}) {
    Stage::Resize(pixels);
    World::Frame(0.01);
    Vec2 there = canvas.Child("flat/corner")->ScreenPosition(), middle = pixels / 2;
    EXPECT_NEAR(there.x, middle.x, 0.1f);
    EXPECT_NEAR(there.y, middle.y, 0.1f);
  }
  Stage::Reset();
}
