#include "motion/Skeleton.h"
#include "screen/BoardViewFixture.h"
#include "screen/decor/LevelHost.h"

namespace game {

using namespace engine;

namespace {

struct WatchingKip : BoardViewFixture {
  LevelHost* host = nullptr;
  void SetUp() override {
    BoardViewFixture::SetUp();
    Object& header = Make(R"(
      <object name="topUI">
        <skeleton name="man" skeleton="kip" animation="sp_man_head_daily_idle"><LevelHost/></skeleton>
      </object>)");
    host = header.GetBelow<LevelHost>();
    view->Owner().Get<EffectController>()->topUI = header;
  }
  std::string Plays() const { return host->Owner().Get<Skeleton>()->Playing()->animation->name; }
};

}  // namespace

TEST_F(WatchingKip, ThinksNowAndThenAndNeverOverALaugh) {
  host->Watch();
  World::Pass(4.9);
  EXPECT_EQ(Plays(), "sp_man_head_daily_idle");
  auto thinks = [&] {
    for (double waited = 0; waited < 10.3; waited += 0.1) {
      World::Pass(0.1);
      if (Plays() == "sp_man_head_daily_think") return true;
    }
    return false;
  };
  EXPECT_TRUE(thinks());

  // A great combo; everything else that happens on the board leaves him calm.
  BoardEffects::Current().ShowMascot(MascotFeeling::Stuck);
  EXPECT_EQ(Plays(), "sp_man_head_daily_think");
  BoardEffects::Current().ShowMascot(MascotFeeling::Excited);
  EXPECT_EQ(Plays(), "sp_man_head_daily_win");
  World::Pass(1.9);
  EXPECT_EQ(Plays(), "sp_man_head_daily_win");
  World::Pass(0.2);
  EXPECT_EQ(Plays(), "sp_man_head_daily_idle");
  World::Pass(4.8);
  EXPECT_TRUE(thinks());
}

TEST_F(WatchingKip, RestsAfterAWin) {
  host->Watch();
  host->Cheer();
  World::Pass(2.1);
  for (int i = 0; i < 160; ++i) {
    World::Pass(0.1);
    ASSERT_EQ(Plays(), "sp_man_head_daily_idle");
  }
}

}  // namespace game
