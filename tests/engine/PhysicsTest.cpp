#include "EngineKinds.h"
#include "FreshWorld.h"
#include "base/Clock.h"
#include "physics/Body.h"
#include "physics/Space.h"

namespace engine {

namespace {

// A plank of 800 on a hinge, with a ball below it, and a block under the ball.
struct Physics : FreshWorld {
  Object *canvas = nullptr, *lever = nullptr, *block = nullptr, *otter = nullptr;

  void Lay() {
    AddEngineKinds();
    canvas = &Make(R"(
      <object name="canvas" size="1080 1920">
        <Space/>
        <object name="lever" at="-400 400">
          <Body kind="turns" most="30"/>
          <object name="plank" at="400 0" size="800 40"><Solid/></object>
          <object name="ball" at="600 -100" size="80 80"><Solid round="yes"/></object>
        </object>
        <object name="block" at="200 0" size="100 100"><Body/></object>
        <object name="otter" at="0 440"><Body kind="falls"/><object at="0 20" size="40 40"><Solid round="yes"/></object></object>
      </object>)");
    lever = canvas->Child("lever");
    block = canvas->Child("block");
    otter = canvas->Child("otter");
  }
  // The block rises by `way` in a second, and everything comes to rest.
  void Raise(float way, double rhythm) {
    float from = block->Position().y;
    for (double passed = rhythm; passed < 1 + rhythm / 2; passed += rhythm) {
      block->SetPosition({200, from + way * static_cast<float>(passed)});
      World::Frame(rhythm);
    }
    for (double passed = 0; passed < 0.5; passed += rhythm) World::Frame(rhythm);
  }
};

}  // namespace

TEST_F(Physics, ABlockTiltsTheLeverAndSetsItFree) {
  // The ball lies 260 above the floor, the top of the block rises to 310, then to 620.
  for (double rhythm : {1.0 / 60, 1.0 / 30, 0.1}) {
    SCOPED_TRACE(rhythm);
    Lay();
    World::Pass(1);
    EXPECT_NEAR(lever->place.turn, 0, 0.2f) << "it lies on its stop";
    Raise(260, rhythm);
    float expected = 50.f / 600 * 57.3f;
    EXPECT_NEAR(lever->place.turn, expected, 0.6f);
    EXPECT_NEAR(otter->Position().y, 420 + 400 * 50 / 600, 6) << "who stands on it goes up";
    EXPECT_EQ(otter->Position().x, 0);
    Raise(310, rhythm);
    EXPECT_NEAR(lever->place.turn, 30, 1) << "its other stop";
    block->Destroy();
    World::Pass(1.5);
    EXPECT_NEAR(lever->place.turn, 0, 0.2f);
    canvas->Destroy();
  }
}

TEST_F(Physics, WhatIsFrozenOrIgnoredIsNotPushed) {
  Lay();
  World::Pass(0.5);
  auto& body = lever->Part<Body>();
  body.isFrozen = true;
  lever->place.turn = 12;
  Raise(260, 1.0 / 60);
  EXPECT_EQ(lever->place.turn, 12);
  body.ignored = {block->Get<Body>()};
  body.isFrozen = false;
  World::Pass(2);
  EXPECT_NEAR(lever->place.turn, 0, 0.2f);
}

TEST_F(Physics, ARayMeetsTheNearestSurface) {
  Lay();
  World::Pass(0.1);
  auto& space = canvas->Part<Space>();
  auto down = space.Cast({200, 900}, {0, -1});
  ASSERT_TRUE(down);
  EXPECT_EQ(down->body, lever->Get<Body>());
  EXPECT_NEAR(down->at.y, 420, 3);
  EXPECT_NEAR(down->normal.y, 1, 0.01f);
  auto left = space.Cast({500, 0}, {-3, 0});
  ASSERT_TRUE(left);
  EXPECT_EQ(left->body, block->Get<Body>());
  EXPECT_NEAR(left->at.x, 250, 3);
  EXPECT_FALSE(space.Cast({500, 0}, {1, 0}));
  EXPECT_FALSE(space.Cast({500, 0}, {-1, 0}, 1)) << "too far";
}

}  // namespace engine
