#include "scene/Kinds.h"
#include "services/FreshServices.h"
#include "services/audio/ManagerAudio.h"
#include "services/figures/DailyAndJourneyBaseController.h"

namespace game {

using namespace engine;

namespace {

struct Figure : FreshServices {
  DailyAndJourneyBaseController* controller = nullptr;
  void SetUp() override {
    FreshServices::SetUp();
    ComponentKind::Add<DailyAndJourneyBaseController>();
    Object& screen = Make(R"(<object><DailyAndJourneyBaseController ManFigure="kip"/>
                             <skeleton name="kip" skeleton="kip" animation="sp_man_head_daily_idle"/></object>)");
    ManagerAudio::InitData(screen);
    controller = screen.Get<DailyAndJourneyBaseController>();
  }
  std::string Plays() const { return controller->ManFigure->Playing()->animation->name; }
};

}  // namespace

TEST_F(Figure, ThinksNowAndThenAndNeverOverALaugh) {
  controller->PlayManIdleAnim();
  World::Pass(4.9);
  EXPECT_EQ(Plays(), "sp_man_head_daily_idle");
  bool hasThought = false;
  for (double waited = 4.9; waited < 15.2; waited += 0.1) {
    World::Pass(0.1);
    hasThought |= Plays() == "sp_man_head_daily_think";
  }
  EXPECT_TRUE(hasThought);

  controller->PlayManLaughAnim();
  EXPECT_EQ(Plays(), "sp_man_head_daily_win");
  World::Pass(1.9);
  EXPECT_EQ(Plays(), "sp_man_head_daily_win");
  World::Pass(0.2);
  EXPECT_EQ(Plays(), "sp_man_head_daily_idle");
  EXPECT_TRUE(controller->IsPlayIdleAnim);
}

TEST_F(Figure, RestsAfterAWin) {
  controller->PlayManWinAnim();
  World::Pass(2.1);
  controller->PlayManIdleAnim();
  for (int i = 0; i < 160; ++i) {
    World::Pass(0.1);
    ASSERT_EQ(Plays(), "sp_man_head_daily_idle");
  }
}

}  // namespace game
