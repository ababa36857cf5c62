#include "board/RoundFixture.h"
#include "board/modes/MiniGame.h"
#include "state/ManagerLocalData.h"
#include "state/records/GuideData.h"

namespace game {

namespace {

using Modes = RoundFixture;

TEST_F(Modes, OnlyTheClassicRoundWritesOverThePlayersProgress) {
  ClassicRound classic;
  ToiletRun toilet;
  LaserGame laser;
  DepthGame depth;
  FireFighting fire;
  BikeRescue bike;
  struct Case {
    std::string_view what;
    GameMode& mode;
    SceneName scene;
    bool isInGuide, writesNumbers, writesTables;
  };
  for (const Case& c : {Case{"classic", classic, SceneName::GameScene3, false, true, true},
                        {"guide", classic, SceneName::GameScene3, true, true, false},
                        {"toilet run", toilet, SceneName::WcScene, false, false, false},
                        {"laser", laser, SceneName::LaserScene, false, false, false},
                        {"3D", depth, SceneName::GameScene3D, false, false, false},
                        {"fire brigade", fire, SceneName::FirefightingScene, false, false, false},
                        {"bike", bike, SceneName::SaveCarScene, false, false, false}}) {
    SCOPED_TRACE(c.what);
    ManagerLocalData::DeleteAll();
    ManagerLocalData::SetTable("GUIDE", GuideData{.end = !c.isInGuide});
    PlayerProfile::Load();
    ModeOfPlay::Enter(c.mode);
    EXPECT_EQ(GameGlobals::CurScene, c.scene);
    ManagerLocalData::SetIntData("guarded int", 1);
    ManagerLocalData::SetTableData("guarded table", std::vector<int>{1});
    EXPECT_EQ(ManagerLocalData::HaveData("guarded int"), c.writesNumbers);
    EXPECT_EQ(ManagerLocalData::HaveData("guarded table"), c.writesTables);
    ManagerLocalData::SetInt("int", 1);
    ManagerLocalData::SetTable("table", std::vector<int>{1});
    EXPECT_TRUE(ManagerLocalData::HaveData("int") && ManagerLocalData::HaveData("table"));
  }
}

}  // namespace

}  // namespace game
