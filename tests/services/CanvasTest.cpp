#include "buses/Announce.h"
#include "canvas/Stage.h"
#include "scene/Kinds.h"
#include "services/FreshServices.h"
#include "services/canvas/ShakeScreen.h"

namespace game {

using namespace engine;

namespace {

struct CanvasParts : FreshServices {
  void SetUp() override {
    FreshServices::SetUp();
    Stage::Resize({540, 960});
  }
};

}  // namespace

TEST_F(CanvasParts, ABubbleStaysOnTheScreen) {
  struct Case {
    std::string_view what, at, size;
    Vec2 center;
    float scale;
  };
  for (auto& [what, at, size, center, scale] :
       {Case{"inside", "0 0", "300 100", {270, 480}, 1},
        Case{"over the right edge", "500 0", "300 100", {451.5f, 480}, 1},
        Case{"below", "0 -950", "300 100", {270, 49}, 1},
        Case{"twice as wide", "400 0", "2160 100", {270, 480}, 0.475f}}) {
    Object& canvas = Make(fmt::format(
        R"(<object><Canvas/><object name="bubble" at="{}" size="{}"><StayOnScreen/></object></object>)", at,
        size));
    World::Frame(0.01);
    Object& bubble = *canvas.Child("bubble");
    EXPECT_NEAR(bubble.ScreenPosition().x, center.x, 0.01f) << what;
    EXPECT_NEAR(bubble.ScreenPosition().y, center.y, 0.01f) << what;
    EXPECT_NEAR(bubble.place.scale.x, scale, 1e-4f) << what;
  }
}

TEST_F(CanvasParts, AHitShakesTheBoardAndLeavesItWhereItWas) {
  Object& board = Make(R"(<object at="10 20"><ShakeScreen/></object>)");
  World::Frame(0.01);
  Vec2 home = board.Position();
  float farthest = 0;
  for (int hit = 0; hit < 2; ++hit) {  // the second one comes into the first
    Announce(BoardHit{30, eVibratorMode::hammer});
    for (int frame = 0; frame < 10; ++frame) {
      World::Pass(1.0 / 60);
      farthest = std::max(farthest, (board.Position() - home).Length());
    }
  }
  World::Pass(0.3);
  EXPECT_GT(farthest, 15);
  EXPECT_LE(farthest, 30.01f);
  EXPECT_EQ(board.Position(), home);
}

}  // namespace game
