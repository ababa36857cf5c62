#include <gtest/gtest.h>

#include <cmath>

#include "FreshWorld.h"
#include "canvas/Image.h"
#include "minigames/laser/Beam.h"
#include "minigames/laser/CrackedWall.h"
#include "minigames/laser/TurtleFear.h"
#include "scene/Object.h"

namespace game {

using engine::Vec2;

namespace {

// A mirror through the origin, turned by degrees, under a lens; beside it stands a wall at x = -100.
Beam UnderLens(float degrees) {
  float turn = degrees * 0.0174533f;
  return Beam::Trace({0, 50}, {0, -1}, [&](Vec2 from, Vec2 direction) -> std::optional<Beam::Hit> {
    if (direction.y < -0.5f) return Beam::Hit{{0, 0}, {-std::sin(turn), std::cos(turn)}};
    if (direction.x > -0.01f) return {};
    return Beam::Hit{from + direction * ((-100 - from.x) / direction.x), {1, 0}};
  });
}

struct LaserWall : FreshWorld {};

}  // namespace

TEST(Laser, TheMirrorThrowsTheLightBackByTwiceItsTurn) {
  EXPECT_FALSE(UnderLens(0).end);  // straight up again
  Beam tilted = UnderLens(30);
  ASSERT_TRUE(tilted.mirror && tilted.end);
  EXPECT_NEAR(tilted.end->x, -100, 0.01f);
  EXPECT_NEAR(tilted.end->y, 100 * std::tan(0.5236f), 0.1f);  // 60 degrees from upright
}

TEST(Laser, LightThatMeetsNothingIsNotThrownBack) {
  Beam lost = Beam::Trace({3, 4}, {0, -1}, [](Vec2, Vec2) { return std::nullopt; });
  EXPECT_FALSE(lost.mirror || lost.end);
}

TEST_F(LaserWall, CracksFollowTheLightAndNeverClose) {
  engine::Object& wall = engine::Object::Make("wall");
  wall.SetSize({200, 20});
  auto& cracks = wall.Add<engine::Image>();
  cracks.from = engine::Painter::Fill::Right;
  auto& burning = wall.Add<CrackedWall>();
  EXPECT_EQ(cracks.share, 0);
  struct Case {
    Vec2 light;
    float length;
  };
  for (auto [light, length] :
       {Case{{20, -10}, 0.4f}, {{60, -10}, 0.4f}, {{-40, -60}, 0.4f}, {{-80, -10}, 0.9f}}) {
    burning.Burn(wall.ToScreen() * light);
    EXPECT_NEAR(cracks.share, length, 0.001f) << light.x << ", " << light.y;
  }
}

TEST(Laser, TheTurtleFearsTheTiltOfTheLever) {
  using enum TurtleFear;
  for (auto [lever, fear] : {std::pair{0.0f, Little},
                             {20, Little},
                             {20.5f, Great},
                             {33, Great},
                             {33.5f, Burns},
                             {89, Burns},
                             {90, Little},
                             {359, Little}})
    EXPECT_EQ(FearAt(lever), fear) << lever;
}

}  // namespace game
