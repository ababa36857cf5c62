#include "strategy/RoundScheduler.h"
#include "strategy/StrategyFixture.h"

using namespace game;
using namespace game::GameStrategyModule;

namespace {

class RoundSchedulerTest : public StrategyFixture {
 protected:
  std::unique_ptr<Strategist> strategy;
  std::unique_ptr<RoundScheduler> scheduler;
  PlayerNumbers player;
  std::string macro, micro;

  void Restart() {
    strategy = Start();
    strategy->BuildVocabulary(std::make_unique<PlayerConditions>(*strategy));
    scheduler = std::make_unique<RoundScheduler>(*strategy);
    scheduler->Init();
    scheduler->ParseConfig(macro, micro);
  }
  float Ts(int round) { return scheduler->GetRoundPlanSetting(round, player).Ts; }
  std::string Script(int round) { return scheduler->GetRoundPlanSetting(round, player).SelectPlanName; }
};

}  // namespace

TEST_F(RoundSchedulerTest, TargetsGetEasierFromRoundToRoundUntilANewBest) {
  macro = R"([{"lt_best_score_range":[0,-1],"ts":1000,"fuuu_target_seq":[1,2,3]}])";
  Restart();
  std::vector<float> targets;
  for (int round = 1; round <= 5; ++round) {
    targets.push_back(Ts(round));
    if (round == 3) Restart();
  }
  EXPECT_EQ(targets, (std::vector<float>{900, 800, 700, 700, 700}));
  player.roundsWithBest = 1;
  EXPECT_EQ(Ts(6), 900);
  player.roundsWithBest = 0;
  EXPECT_EQ(Ts(7), 800);
}

TEST_F(RoundSchedulerTest, TheTargetIsTheBasisTimesEaseAndGrowth) {
  macro = R"([{"ts":1000,"fuuu_target_seq":[2],"user_ts_growth":[0,10]}])";
  micro = R"([{"continuous_unbreak_bestscore_round":3,"fuuu_target_adj_seq":[1,2]}])";
  Restart();
  player.roundsWithoutBest = 3;
  draws = {0, 5, 0};
  EXPECT_FLOAT_EQ(Ts(1), 700);
  EXPECT_FLOAT_EQ(Ts(2), 900) << "one step further in the adjustments, and half as much again for growth";
  player.roundsWithoutBest = 2;
  EXPECT_FLOAT_EQ(Ts(3), 800) << "no streak, no adjustment";
}

TEST_F(RoundSchedulerTest, ThePlanOfARoundStaysWhateverHappensInIt) {
  macro = R"([{"lt_best_score_range":[0,100],"ts":50,"script_cycle":["calm"]},
              {"lt_best_score_range":[100,-1],"ts":"lt_best_score","script_cycle":["wave","storm"]}])";
  Restart();
  player.bestScore = 3000;
  EXPECT_EQ(Ts(1), 3000);
  player.bestScore = 5000;
  Restart();
  EXPECT_EQ(Ts(1), 3000);
  EXPECT_EQ(Script(1), "wave");
  EXPECT_EQ(Script(2), "storm");
  EXPECT_EQ(Ts(2), 5000);
  player.bestScore = 100;
  EXPECT_EQ(Script(3), "calm") << "the earlier of two rules that both fit";
  player.bestScore = 101;
  EXPECT_EQ(Script(4), "wave") << "a rule that comes back begins its cycle again";
}

TEST_F(RoundSchedulerTest, ABadRuleCostsItselfAndBadRulesOnlyAreRefused) {
  macro = R"([{"ts":[1]}, {"ts":10,"fuuu_target_seq":"1","script_cycle":["calm"]}])";
  micro = R"([5, {"continuous_break_bestscore_round":0,"fuuu_target_adj_seq":[5]}])";
  Restart();
  EXPECT_EQ(Ts(1), 5);
  EXPECT_EQ(Script(1), "calm");
  EXPECT_EQ(errors.size(), 2u) << testing::PrintToString(errors);
  macro = R"([{"ts":[1]}])";
  EXPECT_THROW(Restart(), engine::JsonError);
}
