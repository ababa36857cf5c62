#include "host/FreshHost.h"
#include "host/PhoneReports.h"
#include "host/beans/DailyChallenge.h"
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

  int CurJourneyId() override { return journey; }
  int CurLevel() override { return level; }
  bool IsNonOrganic() override { return isNonOrganic; }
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
