#include "host/FreshHost.h"
#include "host/PhoneReports.h"
#include "host/beans/DailyChallenge.h"
#include "host/beans/Growth.h"
#include "host/beans/MiniGameList.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/InstallSource.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/Reports.h"

using namespace game;

namespace {

// The modes and the reports, as a test wants them.
struct Daily : DailyChallenge {
  bool isOpen = false;
  bool IsOpen() override { return isOpen; }
};
struct Others : Journey, PhoneReports, InstallSource {
  Daily daily;
  int journey = 0, level = 0;
  bool isNonOrganic = false;
  Lines reports;

  int CurJourneyId() override { return journey; }
  int CurLevel() override { return level; }
  bool IsNonOrganic() override { return isNonOrganic; }
  void AbilityGradeChanged(int old) override { reports.push_back(fmt::format("grade was {}", old)); }
  void NewUserAbility(float score) override { reports.push_back(fmt::format("new user {}", score)); }
};

struct Rules : FreshHost {
  Others others;

  void Begin(std::string_view topic, std::string_view keys) {
    RestartWithTopic(topic, keys);
    Journey::Register(&others);
    DailyChallenge::Register(&others.daily);
    Reports::Register(&others);
    InstallSource::Register(&others);
    PlayerProfile::Load();
  }
};

}  // namespace

// --- how well somebody plays ---

TEST_F(Rules, TheGradeFollowsFromTheBestScoreAndIsToldOnce) {
  Begin("topic-8k996hkn3", R"({
      "ability_factor": {"factor_list": [
          {"factor": "maingame_best_score", "weight": 2, "grade_range": [100, 500], "grade_score": [1, 3]},
          {"factor": "maingame_average_score", "round_count": 3, "weight": 1, "grade_range": [1], "grade_score": [9]}]},
      "ability_grade": {"grade": [1, 2], "grade_score_range": [2, 4]}})");
  struct Case {
    int best;
    float score;
    int grade;
  };
  // Whoever reaches a bound is in the next class, and the last class has no end. The average has no say
  // before three rounds are over.
  for (auto [best, score, grade] : {Case{0, 0, 1}, {99, 1, 1}, {100, 3, 2}, {500, 3, 2}, {9000, 3, 2}}) {
    PlayerProfile::RaiseBestScore(best);
    Config().SetAudienceAbilityGrade();
    EXPECT_EQ(Config().GetAbilityScore(), score) << best;
    EXPECT_EQ(PlayerProfile::AudienceAbilityGrade(), grade) << best;
  }
  EXPECT_EQ(others.reports, (Lines{"grade was 0", "grade was 1"}));
}

TEST_F(Rules, ANewPlayersAnswerAndFirstRoundMakeTheGrade) {
  Begin("topic-8nwk9m40s", R"({
      "ability_factor": {"factor_list": [
          {"factor": "first_round_eliminate_count", "step_count": 12, "weight": 1, "grade_range": [5, 10],
           "grade_score": [2, 6]},
          {"factor": "first_slide_question", "weight": 1, "selection": ["solved", "unsolved"], "grade_score": [8, 4]},
          {"factor": "new_user_selected", "weight": 2, "selection": ["new", "pro"], "grade_score": [1, 7]},
          {"factor": "first_round_score", "weight": 0}]},
      "ability_grade": {"grade": [1, 2, 3], "grade_score_range": [3, 5, 9]}})");
  EXPECT_EQ(Config().GetFirstRoundStepCount(), 12);
  ManagerLocalData::SetInt("FIRST_ROUND_ELIMINATE_COUNT", 7);
  EXPECT_EQ(Config().GetNewUserAbilityScore(), 5) << "6 for the round, 4 for the first slide";
  PlayerProfile::SetUserSelectedAbility(PlayerAbility::UserAbility::New);
  EXPECT_EQ(Config().GetNewUserAbilityScore(), 3) << "(6 + 4 + 2 * 1) / 4";

  Config().SetNewUserAudienceAbilityGrade(true);
  Config().SetNewUserAudienceAbilityGrade(true);
  EXPECT_EQ(PlayerProfile::NewUserAudienceAbilityGrade(), 2);
  EXPECT_EQ(others.reports, (Lines{"new user 3", "new user 3"}));
}

// --- growth ---

TEST_F(Rules, ClearedLinesRaiseTheLevelBeyondTheTable) {
  struct Case {
    const char *table, *function;
    int lines, level;
  };
  const Case cases[] = {
      {"[1000,2000,4000,8000,12000]", R"({"function_type":"const","unit":6000})", 1000, 1},
      {"[1000,2000,4000,8000,12000]", R"({"function_type":"const","unit":6000})", 1001, 2},
      {"[1000,2000,4000,8000,12000]", R"({"function_type":"const","unit":6000})", 18001, 7},
      {"[1000,2000]", R"({"function_type":"exp","unit":6000})", 22001, 4},
      {"[]", "{}", 101, 2},
      // Tables that would never come to an end.
      {"[1000]", R"({"function_type":"const","unit":-5})", 2000, 2},
      {"[9000,3000]", R"({"function_type":"const","unit":6000})", 5000, 1},
      {"[1000]", R"({"function_type":"const","unit":2000000000})", 2147483647, 3},
  };
  for (auto& one : cases) {
    Begin("topic-8idpl9i1r", fmt::format(R"({{"user_growth_line":{{"experience_level_table":
        {{"config_table":{{"experience_list":{}}},"function_table":{}}}}}}})",
                                         one.table, one.function));
    PlayerProfile::AddTotalRemoveLine(one.lines - PlayerProfile::TotalRemoveLine());
    EXPECT_EQ(Config().GetGrowthLevel(), one.level) << one.table << " " << one.function << " " << one.lines;
  }
}

TEST_F(Rules, BeyondTheLastRowTheLastRowHolds) {
  Begin("topic-8idpl9i1r", R"({"level_config_table":{"level_config_table":[{"level":1},{"level":2,
      "score":{"buff_ratio":1.5}}]}})");
  EXPECT_EQ(Config().GrowthLevelConfigTable().score.buff_ratio, 1);
  PlayerProfile::AddTotalRemoveLine(100'000);
  EXPECT_EQ(Config().GrowthLevelConfigTable().level, 1) << "a round keeps its row";
  Config().GrowthLevelConfigTable(Config().GetGrowthLevelConfigTable());
  EXPECT_EQ(Config().GrowthLevelConfigTable().score.buff_ratio, 1.5);
}

// --- the gold block's offer ---

TEST_F(Rules, WhoTakesTheOffersAnywayIsAskedWithoutAPreview) {
  const std::vector<int> two{1, 2}, three{1, 2, 3};
  auto offers = [&](int shown, int taken) {
    NewPlayer();
    Begin("topic-8ewa4vwjj", R"({"before_ad_strategy":{"animation_show":"on","block_num_min":3,"popup_num":5,
                                 "popup_ctr":0.5}})");
    for (int i = 0; i < shown; ++i) PlayerProfile::AddGoldPopupCount();
    for (int i = 0; i < taken; ++i) PlayerProfile::AddGoldPopupClickCount();
    Told();
  };
  const std::string event = "logVantorTopicEvent(topic-8ewa4vwjj, first_trigger_adpopup_no_animation_";
  offers(4, 4);
  EXPECT_TRUE(Config().DecideGoldPreview(&three)) << "not judged yet";
  EXPECT_FALSE(Config().DecideGoldPreview(&two));
  EXPECT_FALSE(Config().DecideGoldPreview(nullptr));
  EXPECT_EQ(Told(), Lines(2, event + "block_num_few, False, )"));

  offers(5, 2);
  EXPECT_TRUE(Config().DecideGoldPreview(&three));
  offers(5, 3);
  EXPECT_FALSE(Config().DecideGoldPreview(&three));
  PlayerProfile::AddGoldPopupCount();
  EXPECT_FALSE(Config().DecideGoldPreview(&three)) << "once judged, for good";
  EXPECT_EQ(Told(), Lines(2, event + "like_rv, False, )"));
}

// --- the journey ---

TEST_F(Rules, AnAdOnTheJourneyComesNeitherTooEarlyNorTooOften) {
  Begin("topic-8lk9ijstx", "{}");
  using Entrance = eJourneyInterstitalEntrance;
  auto ask = [&](Entrance entrance, bool isSuccess) {
    return Config().TakeInterstitialTurn(entrance, isSuccess).second;
  };
  others.journey = 1;
  others.level = 2;
  EXPECT_EQ(ask(Entrance::LevelEnd, true), "new_protect") << "the level just won was the first";
  EXPECT_EQ(ask(Entrance::LevelQuit, false), "switch_off");
  EXPECT_EQ(ask(Entrance::LevelEnd, false), "probability");
  SetTime("2026-06-24 08:01:00");
  EXPECT_EQ(ask(Entrance::Replay, false), "cool_time");
  SetTime("2026-06-24 08:01:01");
  EXPECT_EQ(ask(Entrance::Replay, false), "probability");
  others.journey = 2;
  others.level = 1;
  SetTime("2026-06-24 09:00:00");
  EXPECT_EQ(ask(Entrance::LevelEnd, true), "probability") << "only the first journey protects";
}

TEST_F(Rules, TheJourneyOpensWhenEveryConditionIsMet) {
  Begin("topic-8lk9ijstx", R"({"events_switch":true,"events_unlock_condition":{"unlock_condition":
      {"main_game_round_count":1,"main_game_bestscore":50}}})");
  EXPECT_FALSE(Config().GetJourneySwitch());
  PlayerProfile::AddTotalRound();
  EXPECT_FALSE(Config().GetJourneySwitch());
  PlayerProfile::RaiseBestScore(50);
  EXPECT_TRUE(Config().GetJourneySwitch());
}

TEST_F(Rules, OnlyTheLongestMapHasItsOwnEasyAndHardLevels) {
  Begin("topic-8qfuiyo42",
        R"({"single_lv_control":{"base_fuuu_target_adjust_add":[0],"special_fuuu_target_adjust_add":
      {"easy":{"lv_id":[3],"fuuu_target_adjust_add":[-2]},"super_hard":{"lv_id":[9],"fuuu_target_adjust_add":[5]}}}})");
  EXPECT_EQ(Config().GetFuuuTargetAdjustAddListByLevelId(3, 60), std::vector<int>{-2});
  EXPECT_EQ(Config().GetFuuuTargetAdjustAddListByLevelId(9, 60), std::vector<int>{5});
  EXPECT_EQ(Config().GetFuuuTargetAdjustAddListByLevelId(4, 60), std::vector<int>{0});
  EXPECT_EQ(Config().GetFuuuTargetAdjustAddListByLevelId(3, 40), std::vector<int>{0});
}

// --- the daily challenge ---

TEST_F(Rules, TheDailyLevelFitsThePlayersGrade) {
  Begin("topic-8k9etvkn4", R"({"difficulty_list":{"audience_base_difficulty_list":[
      {"audience_grade_range":[0,1],"max_gem_count":10},{"audience_grade_range":[2],"max_gem_count":20}]}})");
  auto gems = [&](EGameType type) { return Config().GetAudienceBaseDifficultyListItem(type).max_gem_count; };
  EXPECT_EQ(gems(EGameType::DailyChallenge), 10);
  PlayerProfile::SetAudienceAbilityGrade(2);
  EXPECT_EQ(gems(EGameType::DailyChallenge), 20);
  EXPECT_EQ(gems(EGameType::Journey), 0);
  PlayerProfile::SetAudienceAbilityGrade(7);
  EXPECT_EQ(gems(EGameType::DailyChallenge), 0);
}

// --- the mini games ---

TEST_F(Rules, WhoCameForAMiniGameUnlocksThemByOtherNumbers) {
  const char* keys = R"({"switch":{"function_switch":"on"},"chapter_notice_unlock":{"unlock_num":[10]},
                         "customised_strategy":{"customised_switch":"on","unlock_num":[3]}})";
  Begin("topic-8i8anz65e", keys);
  EXPECT_EQ(Config().GetMiniGameListStrategy()->chapter_notice_unlock.unlock_num, std::vector<int>{10});
  others.isNonOrganic = true;
  EXPECT_EQ(Config().GetMiniGameListStrategy()->chapter_notice_unlock.unlock_num, std::vector<int>{3});

  // What the first fetch finds switched on is promised to the player.
  Config().UpdateMiniGameListStrategy();
  phone->Set("topic-8i8anz65e/switch", R"({"function_switch":"off"})");
  phone->Set("topic-8i8anz65e/customised_strategy", R"({"customised_switch":"off"})");
  Config().UpdateMiniGameListStrategy();
  EXPECT_EQ(Config().GetMiniGameListStrategy()->function_switch, "on");
  EXPECT_EQ(Config().GetMiniGameListStrategy()->chapter_notice_unlock.unlock_num, std::vector<int>{3});
}

// --- stars ---

TEST_F(Rules, ThePlayerIsAskedForStarsAsTheTopicPlans) {
  Begin("topic-8q3dtsb6x", R"({"popup_time":{"popup_time":{"rate_max_count":2,
      "first_popup_time":{"unit":"round_start","time":2,"day":[0]},
      "follow_up_popup_time":[{"unit":"laugh","time":1,"day_interval":[3],"mode":"one_time"}]}}})");
  PlayerProfile::AddRateDayRound();
  EXPECT_FALSE(PlayerProfile::TakeRateTurn(PopupEntrance::round_start));
  PlayerProfile::AddRateDayRound();
  EXPECT_TRUE(PlayerProfile::TakeRateTurn(PopupEntrance::round_start));
  PlayerProfile::RecordRateShown();
  SetTime("2026-06-27 07:00:00");
  PlayerProfile::AddRateLaugh();
  EXPECT_FALSE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
  SetTime("2026-06-27 08:00:00");
  EXPECT_TRUE(PlayerProfile::TakeRateTurn(PopupEntrance::laugh));
}
