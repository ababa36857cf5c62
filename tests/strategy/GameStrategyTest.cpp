/*
 * Runs the strategy that decides how the next rows are made, with a remote configuration written
 * out in the test. Open restarts the game with that configuration, GameStart begins or continues a
 * round, and the tests then ask for weapons, fragments or rows. The second half switches the main
 * strategy off and follows the weapon experiment: its limits, its queue of rows and the reports on
 * how its rows fared, read from the diary.
 */
#include <algorithm>

#include "assets/Files.h"
#include "board/fragments/Fragments.h"
#include "host/LocalHost.h"
#include "state/FreshState.h"
#include "strategy/MainGameStrategy.h"

using namespace game;
using engine::Json;

namespace {

class GameStrategyTest : public FreshState {
 protected:
  std::unique_ptr<LocalHost> phone;

  // The host must be forgotten here, because phone is destroyed with the fixture and the pointer
  // to it would outlive it.
  void TearDown() override {
    FreshState::TearDown();
    Host::Use(nullptr);
  }
  // Opens the game with these topics of the remote configuration.
  MainGameStrategy& Open(std::string_view settings, std::string_view experiment = "{}") {
    Start("2026-06-24 08:00:00");
    EndGuide();
    // The script has one border, 50 percent of the best score: up to it the module "low" always
    // picks fit1, above it "high" always picks a plain random row. Single entries with weight 1
    // leave nothing to luck. Doubled braces are plain ones to fmt; settings and experiment are put
    // in as arguments and keep single ones.
    std::string topics = fmt::format(R"({{"topics":{{
        "topic-8w727xysx": {{"settings": {}, "macro_strategy": [{{"ts":"lt_best_score","script_cycle":["s"]}}]}},
        "topic-8w60in6cv": {{
          "script_lib": [{{"script_name":"s","script_cfg":[{{"ts_range":[50],"module":["low","high"]}}]}}],
          "module_lib": [{{"module_name":"low","module_cfg":[{{}},["",[{{"fit1":{{"weight":1}}}}]]]}},
                         {{"module_name":"high","module_cfg":[{{}},["",[{{"base_random":{{"weight":1}}}}]]]}}],
          "weapon_lib": [{{"weapon_name":"nearly_die_rescue","weapon_cfg":{{"rescue_fit1_distance":[2,3],
              "rescue_fit1_probability_adjust":[0.3],"rescue_fit1_times_max":1}}}},
              {{"weapon_name":"weapon_fragment_insert","weapon_cfg":{{"fragment_insert_probability":1,
              "fragment_interval":3,"fragment_difficulty_weight":[0,1],"if_fit_break_fragment":"Yes"}}}}]}},
        "topic-903aqcwc4": {{"unlocked_weapon": {}}}}}}})",
                                     settings, experiment);
    // Each call makes a new phone, so changes made through Set are lost with the old one.
    // GameStart reads the topics, so a test can still change them after Open.
    phone = std::make_unique<LocalHost>(Json::Parse(topics));
    Host::Use(phone.get());
    return MainGameStrategy::Instance();
  }
  static void FinishRounds(int count) {
    for (int i = 0; i < count; ++i) PlayerProfile::AddTotalRound();
  }
};

}  // namespace

// The round being played is one more than those finished: 4 finished means round 5, the last in
// the range 3 to 5. With -1 as its end the range has no limits at all, so even round 1 is used
// though it says 3. A range with one number is never met.
TEST_F(GameStrategyTest, ItMakesTheRowsOfSomeRounds) {
  struct Case {
    const char* settings;
    int finishedRounds;
    bool isUsed;
  };
  for (const Case& round : std::vector<Case>{{R"({"switch":true,"available_round":[3,5]})", 1, false},
                                             {R"({"switch":true,"available_round":[3,5]})", 4, true},
                                             {R"({"switch":true,"available_round":[3,5]})", 5, false},
                                             {R"({"switch":true,"available_round":[3,-1]})", 0, true},
                                             {R"({"switch":true,"available_round":[3]})", 3, false},
                                             {R"({"switch":false,"available_round":[1,-1]})", 3, false}}) {
    // Finished rounds are stored, and would add up from case to case.
    engine::Preferences::DeleteAll();
    engine::Preferences::Save();
    MainGameStrategy& strategy = Open(round.settings);
    FinishRounds(round.finishedRounds);
    strategy.GameStart(false);
    EXPECT_EQ(strategy.IsOnThisRound(), round.isUsed) << round.settings << round.finishedRounds;
  }
}

// The best score is raised before GameStart, since progress is measured against it. 500 of 1000 is
// exactly the border and still belongs to "low"; 600 gives 0.6 and "high". Before a round there is
// no progress, told by -1. The queue gets an entry for each choice, the plain row included.
TEST_F(GameStrategyTest, ItNamesWeaponsAndKeepsCountForTheReport) {
  MainGameStrategy& strategy = Open(R"({"switch":true,"available_round":[1,-1]})");
  EXPECT_EQ(strategy.GetFuuuReachPercentage(), -1);
  PlayerProfile::RaiseBestScore(1000);
  strategy.GameStart(false);
  PlayerProfile::SetCurScore(500);
  EXPECT_EQ(LineStrategy::Get().ChooseWeapon(), "fit1");
  PlayerProfile::SetCurScore(600);
  EXPECT_EQ(LineStrategy::Get().ChooseWeapon(), std::nullopt) << "a plain row needs no weapon";
  EXPECT_EQ(strategy.GetScriptName(), "s");
  EXPECT_DOUBLE_EQ(strategy.GetFuuuReachPercentage(), 0.6);
  ASSERT_EQ(strategy.GetComplexityQueue().size(), 2u);
  EXPECT_TRUE(strategy.GetComplexityQueue()[0].ends_with("-0-4")) << strategy.GetComplexityQueue()[0];
  EXPECT_TRUE(strategy.GetComplexityQueue()[1].ends_with("-0-0"));
}

// The broken text is set after Open and before GameStart reads it. The round then goes without the
// strategy although its switch is on.
TEST_F(GameStrategyTest, ATextThatCantBeReadLeavesTheRowsToChance) {
  MainGameStrategy& strategy = Open(R"({"switch":true,"available_round":[1,-1]})");
  phone->Set("topic-8w60in6cv/module_lib", "[{");
  strategy.GameStart(false);
  EXPECT_FALSE(strategy.IsOnThisRound());
  EXPECT_EQ(strategy.ChooseWeapon(), std::nullopt);
}

// The weapon's name is saved before the restart, and GameStart(true) goes on with it as the
// current one.
TEST_F(GameStrategyTest, HelpNearTheTopComesSoManyTimesARound) {
  ManagerLocalData::SetStringData("CurWeaponName", "nearly_die_rescue");
  ManagerLocalData::SaveData();
  MainGameStrategy& strategy = Open(R"({"switch":true,"available_round":[1,-1]})");
  strategy.GameStart(true);
  // Distances and adjustments are paired by their place in the lists: 2 belongs to 0.3, so 0.5
  // becomes 0.8, while 3 has no partner. In the last call the first argument, 1, meets
  // rescue_fit1_times_max, and help is refused.
  double chance = 0.5;
  EXPECT_FALSE(strategy.RaiseHelpChance(0, 3, chance)) << "no adjustment for this distance";
  EXPECT_TRUE(strategy.RaiseHelpChance(0, 2, chance));
  EXPECT_FLOAT_EQ(static_cast<float>(chance), 0.8f);
  EXPECT_FALSE(strategy.RaiseHelpChance(1, 2, chance));
}

TEST_F(GameStrategyTest, AFragmentRisesRowByRowAndSurvivesARestart) {
  constexpr std::string_view isOn = R"({"switch":true,"available_round":[1,-1]})";
  MainGameStrategy* strategy = &Open(isOn);
  engine::Files::SetFolder("content");
  Fragments::LoadData();
  phone->Set("topic-8w60in6cv/module_lib",
             R"([{"module_name":"low","module_cfg":[{},["",[{"weapon_fragment_insert":{"weight":1}}]]]}])");
  PlayerProfile::RaiseBestScore(1000);
  strategy->GameStart(false);
  // A reference into the global round, so it shows what the strategy counts.
  int& rowsWithout = GameGlobals::Round.fits.sinceFragment;
  // The interval is 3. At 2 the first attempt is refused but counted, which makes 3, and the
  // second one succeeds and sets the count back to 0.
  rowsWithout = 2;
  strategy->ChooseModule();
  EXPECT_FALSE(strategy->TakeFragmentRow()) << "too early";
  EXPECT_EQ(rowsWithout, 3);
  strategy->ChooseModule();
  EXPECT_FALSE(strategy->MayHelpBreakFragment()) << "only a small yes counts";

  std::vector<Row> rows;
  rows.push_back(*strategy->TakeFragmentRow());
  EXPECT_EQ(rowsWithout, 0);
  ManagerLocalData::SaveData();
  // The new phone has the usual modules again, without the fragment weapon. What is left of the
  // fragment can therefore come only from the saved data.
  strategy = &Open(isOn);
  strategy->GameStart(true);
  while (auto row = strategy->TakeFragmentRow()) rows.push_back(*row);
  // Rows rise from below, so the first one taken ends up on top, while Rows() begins at the
  // bottom.
  std::ranges::reverse(rows);
  // The call that found the fragment used up has counted as one row without.
  EXPECT_EQ(GameGlobals::Round.fits.sinceFragment, 1);
  Fragments::LoadData();
  // The weights 0 and 1 rule out the first difficulty, so the fragment has to be among those of
  // the second.
  EXPECT_TRUE(std::ranges::any_of(Fragments::All().at(2), [&](auto& item) { return item.Rows() == rows; }));
}

namespace {
constexpr std::string_view off = R"({"switch":false})";
// Both probabilities are 1, so that nothing but the limits decides: cd is the number of rows by
// chance needed between two uses, max_round the number of rounds a day, and a round has at most
// two uses.
std::string Experiment(std::string_view weapon, int cd = 0, int maxRound = 9) {
  return fmt::format(R"({{"unlocked_weapon":"{}","round_probability":1,"score":-1,"line":-1,"probability":1,
                         "cd":{},"max_per_round":2,"max_round":{}}})",
                     weapon, cd, maxRound);
}
const Row bottom{{3, BlockColor::Blue, 2}};
}  // namespace

// MakeRow counts as a use and starts the wait for two rows by chance again. After the second use
// even nine such rows don't help.
TEST_F(GameStrategyTest, TheExperimentKeepsItsLimits) {
  MainGameStrategy& strategy = Open(off, Experiment("fit1", 2, 2));
  strategy.NewGame();
  EXPECT_FALSE(strategy.MayTryWeapon()) << "two rows by chance come first";
  strategy.RowCameByChance();
  strategy.RowCameByChance();
  EXPECT_TRUE(strategy.MayTryWeapon());
  strategy.MakeRow(bottom, "");
  EXPECT_FALSE(strategy.MayTryWeapon());
  for (int i = 0; i < 2; ++i) strategy.RowCameByChance();
  strategy.MakeRow(bottom, "");
  for (int i = 0; i < 9; ++i) strategy.RowCameByChance();
  EXPECT_FALSE(strategy.MayTryWeapon()) << "twice a round is enough";

  // Gets past the two rows by chance first, so that the answer depends on the day's rounds alone.
  // The round above was the first of the day, which makes these the second and the third; after
  // midnight the count begins again.
  auto isPartOfExperiment = [&] {
    strategy.NewGame();
    for (int i = 0; i < 2; ++i) strategy.RowCameByChance();
    return strategy.MayTryWeapon();
  };
  EXPECT_TRUE(isPartOfExperiment());
  EXPECT_FALSE(isPartOfExperiment()) << "the third round of the day";
  SetTime("2026-06-25 00:01:00");
  EXPECT_TRUE(isPartOfExperiment());
}

// Rows that were added come out in their order, whatever the lowest row is, and without waiting
// for the nine rows by chance that cd asks for. Once they are used up, the wait applies again.
TEST_F(GameStrategyTest, AWeaponMayBringSeveralRows) {
  Open(off, Experiment("fit1", 9));
  WeaponExperiment experiment;
  experiment.NewGame();
  Row second{{2, BlockColor::Red, 1}}, third{{4, BlockColor::Blue, 0}};
  experiment.AddBlocks(second);
  experiment.AddBlocks(third);
  for (const Row& row : {second, third}) {
    EXPECT_TRUE(experiment.MayTryWeapon());
    EXPECT_EQ(experiment.MakeRow(bottom, ""), row);
  }
  EXPECT_FALSE(experiment.MayTryWeapon());
}

TEST_F(GameStrategyTest, EachUseIsReportedWhenItsRowIsClearedOrNoLongerCanBe) {
  MainGameStrategy& strategy = Open(off, Experiment("fit1"));
  strategy.NewGame();
  // Makes a row, counts one slide, lets something happen and gives back the end of the last
  // report, or nothing if there was none. Para1 is 1 each time, though the slides add up, as it
  // counts from the making of the row.
  auto reportAfter = [&](auto what) {
    diary.lines.clear();
    strategy.MakeRow(bottom, "");
    ++GameGlobals::Round.slides;
    what();
    return diary.lines.empty() ? "" : diary.lines.back().substr(diary.lines.back().find("\"Para1\""));
  };
  auto rise = [&] { strategy.RowRose(); };
  // The row has risen and lies lowest, so clearing row 0 clears it and it counts as used. In the
  // next case it hasn't risen yet: the lowest row it was made for is cleared first, and it counts
  // as broken.
  EXPECT_EQ(reportAfter([&] {
              rise(), strategy.RowsCleared({0, 2});
            }),
            R"("Para1":1,"WeaponName":"fit1","IsBroken":false,"IsUsed":true})");
  EXPECT_EQ(reportAfter([&] { strategy.RowsCleared({0}); }),
            R"("Para1":1,"WeaponName":"fit1","IsBroken":true,"IsUsed":false})");
  // Clearing row 1 doesn't touch the new row, so its use stays open until the next rise settles it
  // with a report.
  EXPECT_EQ(reportAfter([&] { rise(), strategy.RowsCleared({1}); }), "");
  rise();
  EXPECT_EQ(diary.lines.size(), 1u) << "its row lies higher now";
}

// With fit1 the same steps bring a report at once. Uses of fit0 are held back until GameOver,
// which writes one line for all three.
TEST_F(GameStrategyTest, OfManyNearMissesTheFirstIsReportedAtTheEnd) {
  MainGameStrategy& strategy = Open(off, Experiment("fit0"));
  strategy.NewGame();
  diary.lines.clear();
  for (int i = 0; i < 3; ++i) {
    strategy.MakeRow(bottom, "");
    strategy.RowRose();
    strategy.RowsCleared({0});
  }
  EXPECT_TRUE(diary.lines.empty());
  strategy.GameOver();
  EXPECT_EQ(diary.lines.size(), 1u);
}
