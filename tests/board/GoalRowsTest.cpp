#include <gtest/gtest.h>

#include "app/Resets.h"
#include "board/goals/AddAndFitBlockManager.h"
#include "board/goals/JourneyAddAndFitManager.h"
#include "host/LocalHost.h"
#include "host/beans/FuuuScripts.h"
#include "host/beans/Journey.h"
#include "host/topics/VantorConfig.h"

using namespace game;
using engine::Json;

namespace {

// Scripts and tuning from the remote configuration of a phone of our own.
class GoalRows : public testing::Test {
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

DifficultyScript ScriptOf(std::vector<StrategyItem> stretches) {
  std::vector<Fuuu_script_listItem> scripts{{"other", {}}, {"mine", std::move(stretches)}};
  return DifficultyScript("mine", scripts);
}

}  // namespace

TEST_F(GoalRows, TheScriptsStretchesFollowTheWayToTheGoal) {
  DifficultyScript script = ScriptOf({{.collection_progress = {0, 0.5f}, .MinimumRows = 3},
                                      {.collection_progress = {0.5f, 1}, .MinimumRows = 6}});
  EXPECT_EQ(script.GetMinLines(), 0) << "the level hasn't begun";
  for (auto [percent, rows] : std::vector<std::pair<int, int>>{{0, 3}, {49, 3}, {50, 6}, {100, 6}}) {
    script.SetStrategyStageIndex(percent);
    EXPECT_EQ(script.GetMinLines(), rows) << percent;
  }
}

TEST_F(GoalRows, TheScriptComesToTheRescueSoManyTimes) {
  DifficultyScript script = ScriptOf({{.collection_progress = {0, 1},
                                       .fit1_probability_adjust = 0.1f,
                                       .rescue_fit1_distance = {2, 1},
                                       .rescue_fit1_probability_adjust = {0.5f},
                                       .rescue_fit1_times_max = 1}});
  script.SetStrategyStageIndex(0);
  int rescued = 0;
  EXPECT_EQ(script.GetFitProbability(20, 5), 30);
  EXPECT_EQ(script.GetFitProbability(20, 1), 30) << "no adjustment for this distance";
  script.SetRescueFitTimes(rescued);
  EXPECT_EQ(script.GetFitProbability(20, 2), 80);
  script.SetRescueFitTimes(rescued);
  EXPECT_EQ(rescued, 1);
  EXPECT_EQ(script.GetFitProbability(20, 2), 30);
}

TEST_F(GoalRows, GoldKeepsItsDistance) {
  AddAndFitBlockManager none;
  EXPECT_FALSE(none.IsNeedInsertGoldenBlock(50)) << "nothing is configured";

  struct WithGold : AddAndFitBlockManager {
    WithGold() {
      _specialBlocks =
          JourneySpecialBlockStrategy{.GoldenBlockStrategy = {.AvailableCollectionProgress = {0.2f, 0.8f},
                                                              .GenerateProb = {1, 1, 0},
                                                              .BlockInterval = 10,
                                                              .MaxNum = 9}};
    }
  } level;
  level.SetCurProgress(1, 10);
  EXPECT_FALSE(level.IsNeedInsertGoldenBlock(30)) << "too early in the level";
  level.SetCurProgress(5, 10);
  EXPECT_TRUE(level.IsNeedInsertGoldenBlock(30));
  level.AddFitGoldBlock(30);
  EXPECT_FALSE(level.IsNeedInsertGoldenBlock(39));
  EXPECT_TRUE(level.IsNeedInsertGoldenBlock(40));
  level.AddFitGoldBlock(40);
  EXPECT_FALSE(level.IsNeedInsertGoldenBlock(90)) << "the third has no chance";
  level.AddFitGoldBlock(90);
  EXPECT_TRUE(level.IsNeedInsertGoldenBlock(120)) << "the chances take turns";
}

TEST_F(GoalRows, AfterGoldFragmentsWaitLongerForTheRestOfTheLevel) {
  struct WithScript : AddAndFitBlockManager {
    WithScript() {
      _scripts = {
          {"1", {{.collection_progress = {0, 1}, .fragment_insert_probability = 1, .fragment_interval = 3}}}};
    }
  } level;
  level.InitDiffFragmentData(1);
  level.SetCurProgress(0, 10);
  auto rowsUntilFragment = [&] {
    int rows = 1;
    while (rows < 20 && !level.NeedInsertData()) ++rows;
    level.SetMinReadyCount();
    return rows;
  };
  EXPECT_EQ(rowsUntilFragment(), 3);
  level.AdjustFragmentCdLines(2);
  EXPECT_EQ(rowsUntilFragment(), 5);
  EXPECT_EQ(rowsUntilFragment(), 5);
  level.ResetData();
  EXPECT_EQ(rowsUntilFragment(), 3);
}

TEST_F(GoalRows, AJourneyLevelWithoutTuningHasNeutralRows) {
  JourneyAddAndFitManager level({});
  EXPECT_EQ(level.GetMaxGemCount(), 0);
  EXPECT_EQ(level.GetGoldenStage(0), 0);
  JourneyAddAndFitManager tuned(
      JourneyTargetTypeParaItem{.LengthWeight = {1, 2}, .ExistMax = 3, .GenerateProb = 0.355f});
  EXPECT_EQ(tuned.GetGemGenerateProbability(), 35);
}
