#include "board/BoardRoom.h"
#include "buses/MessageQueue.h"
#include "menus/FreshMenus.h"
#include "minigames/MiniGamesRoom.h"
#include "minigames/fire/Endurance.h"
#include "minigames/fire/FireStory.h"
#include "modes/ModesRoom.h"
#include "modes/minigames/MiniGameHub.h"
#include "screen/ScreenRoom.h"
#include "state/GameGlobals.h"

namespace game {

using enum Endurance::State;

namespace {

// The whole scene, with a gull who holds out for 20 seconds, and for 5 more with each block of water.
struct FireRescue : FreshMenus {
  void SetUp() override {
    FreshMenus::SetUp();
    BoardRoom::Open();
    ModesRoom::Open();
    ScreenRoom::Open();
    MiniGamesRoom::Open();
    phone.Set("topic-8uja377u8/lv_difficulty_common_base", R"({"difficulty_factor_strategy_base": [{},
        {"game_mode": "collect", "countdown_time": 40, "bob_hp_time": 20, "recover_hp_time": 5}]})");
    ManagerLocalData::SetInt("total_start_timesFireFighting", 1);
    engine::World::Load("FireFightingSceen");
    Pass(1);
  }
  static LeverStory::Ending Ended() { return Find("FirefightingGamePlayDialog").Get<FireStory>()->Decided(); }
  static int Level() { return MiniGameHub::Instance().lever.levels.Level(MiniGameType::FireFighting); }
  static void ClearWater() { MessageQueue::PostAlone(BlocksMessage::WaterBlockCollect, engine::Vec2{9, 9}); }
};

}  // namespace

TEST(Fire, TheGullTiresAndWaterHelpsAtOnce) {
  struct Case {
    float full, passed;
    int sips;
    float share;
    Endurance::State state;
  };
  for (const Case& c : {Case{100, 33, 0, 0.67f, Calm},
                        {100, 34, 0, 0.66f, Worried},
                        {100, 67, 0, 0.33f, Desperate},
                        {20, 18, 1, 0.35f, Worried},
                        {20, 18, 9, 1, Calm},
                        {20, 99, 0, 0, Lost},
                        {0, 10, 0, 0.5f, Worried}}) {
    Endurance gull(c.full, 5);
    gull.Drain(c.passed);
    for (int sip = 0; sip < c.sips; ++sip) gull.Drink();
    EXPECT_FLOAT_EQ(gull.Share(), c.share) << c.passed << " of " << c.full;
    EXPECT_EQ(gull.Now(), c.state) << c.passed << " of " << c.full;
  }
}

TEST_F(FireRescue, WithoutWaterHeIsLost) {
  Pass(18);
  EXPECT_EQ(Ended(), LeverStory::Ending::None);
  ClearWater();
  Pass(5);
  EXPECT_EQ(Ended(), LeverStory::Ending::None);
  Pass(2);
  EXPECT_EQ(Ended(), LeverStory::Ending::Lost);
  Pass(10);
  EXPECT_EQ(Level(), 1);
}

TEST_F(FireRescue, HeIsSavedWhenTheTimeIsUp) {
  for (int water = 0; water < 9; ++water) {
    ClearWater();
    ClearWater();
    Pass(4);
  }
  Pass(5);
  EXPECT_EQ(Ended(), LeverStory::Ending::Won);
  Pass(12);
  EXPECT_EQ(Level(), 2);
}

}  // namespace game
