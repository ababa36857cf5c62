#include <gtest/gtest.h>

#include "app/Resets.h"
#include "host/LocalHost.h"
#include "modes/journey/JourneyRows.h"
#include "modes/level/GoalRows.h"

using namespace game;

namespace {

// On a phone without any settings.
class GoalRowsTest : public testing::Test {
 protected:
  LocalHost phone;
  void SetUp() override {
    Resets::Run();
    Host::Use(&phone);
  }
  void TearDown() override {
    Resets::Run();
    Host::Use(nullptr);
  }
};

struct PlainRows : GoalRows {
  using GoalRows::GoalRows;
  int LowestStack() const override { return 0; }
  int MostItems() const override { return 0; }
  int ItemChance() const override { return 0; }
  std::optional<int> UsualHelpChance() const override { return {}; }
};

DifficultyScript ScriptOf(std::vector<ScriptStretch> stretches) {
  std::vector<LevelScript> scripts{{"other", {}}, {"mine", std::move(stretches)}};
  return DifficultyScript("mine", scripts);
}

}  // namespace

TEST_F(GoalRowsTest, TheScriptsStretchesFollowTheWayToTheGoal) {
  DifficultyScript script =
      ScriptOf({{.part = {0, 0.5f}, .lowestStack = 3}, {.part = {0.5f, 1}, .lowestStack = 6}});
  EXPECT_EQ(script.LowestStack(), 0) << "the level hasn't begun";
  for (auto [percent, rows] : std::vector<std::pair<int, int>>{{0, 3}, {49, 3}, {50, 6}, {100, 6}}) {
    script.Progressed(percent);
    EXPECT_EQ(script.LowestStack(), rows) << percent;
  }
}

TEST_F(GoalRowsTest, TheScriptComesToTheRescueSoManyTimes) {
  DifficultyScript script = ScriptOf({{.part = {0, 1},
                                       .helpChance = 0.1f,
                                       .rescueDistances = {2, 1},
                                       .rescueChances = {0.5f},
                                       .rescues = 1}});
  script.Progressed(0);
  int rescued = 0;
  EXPECT_EQ(script.HelpChance(20, 5), 30);
  EXPECT_EQ(script.HelpChance(20, 1), 30) << "there is no chance for this distance";
  script.Helped(1, rescued);
  EXPECT_EQ(script.HelpChance(20, 2), 80);
  script.Helped(2, rescued);
  EXPECT_EQ(rescued, 1);
  EXPECT_EQ(script.HelpChance(20, 2), 30);
}

TEST_F(GoalRowsTest, GoldKeepsItsDistance) {
  EXPECT_FALSE(PlainRows({}, {}).DrawGold(50)) << "nothing is configured";

  PlainRows level({}, {.rows = {.part = {0.2f, 0.8f}, .chances = {1, 1, 0}, .blocksBetween = 10, .most = 9}});
  level.Progressed(1, 10);
  EXPECT_FALSE(level.DrawGold(30)) << "too early in the level";
  level.Progressed(5, 10);
  EXPECT_TRUE(level.DrawGold(30));
  level.GoldRowMade(30);
  EXPECT_FALSE(level.DrawGold(39));
  EXPECT_TRUE(level.DrawGold(40));
  level.GoldRowMade(40);
  EXPECT_FALSE(level.DrawGold(90)) << "the third has no chance";
  level.GoldRowMade(90);
  EXPECT_TRUE(level.DrawGold(120)) << "the chances take turns";
}

TEST_F(GoalRowsTest, AfterGoldFragmentsWaitLongerForTheRestOfTheLevel) {
  PlainRows level({{"1", {{.part = {0, 1}, .fragmentChance = 1, .rowsBetweenFragments = 3}}}}, {});
  level.Begin(1);
  level.Progressed(0, 10);
  auto rowsUntilFragment = [&] {
    int rows = 1;
    while (rows < 20 && !level.TakeFragmentTurn()) ++rows;
    level.FragmentBegins();
    return rows;
  };
  EXPECT_EQ(rowsUntilFragment(), 3);
  level.WaitLonger(2);
  EXPECT_EQ(rowsUntilFragment(), 5);
  EXPECT_EQ(rowsUntilFragment(), 5);
  level.Begin(1);
  level.Progressed(0, 10);
  EXPECT_EQ(rowsUntilFragment(), 3);
}

TEST_F(GoalRowsTest, AJourneyLevelWithoutTuningHasNeutralRows) {
  JourneyRows level({});
  EXPECT_EQ(level.MostItems(), 0);
  EXPECT_EQ(level.GoldChance(), 0);
  EXPECT_EQ(JourneyRows({.lengths = {1, 2}, .most = 3, .chance = 0.355f}).ItemChance(), 35);
}
