#include "board/RoundFixture.h"
#include "board/modes/MiniGame.h"
#include "state/ManagerLocalData.h"
#include "state/records/GuideData.h"

namespace game {

namespace {

using Modes = RoundFixture;

TEST_F(Modes, OnlyTheClassicRoundWritesOverThePlayersProgress) {
  ClassicRound classic;
  ToiletGame toilet;
  LaserGame laser;
  GlassGame glass;
  FireGame fire;
  BikeGame bike;
  struct Case {
    std::string_view what;
    GameMode& mode;
    bool isInGuide, writesNumbers, writesTables;
  };
  for (const Case& c : {Case{"classic", classic, false, true, true},
                        {"guide", classic, true, true, false},
                        {"toilet", toilet, false, false, false},
                        {"laser", laser, false, false, false},
                        {"glass", glass, false, false, false},
                        {"fire", fire, false, false, false},
                        {"bike", bike, false, false, false}}) {
    SCOPED_TRACE(c.what);
    ManagerLocalData::DeleteAll();
    ManagerLocalData::SetTable("GUIDE", GuideData{.end = !c.isInGuide});
    PlayerProfile::Load();
    ModeOfPlay::Enter(c.mode);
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
