/*
 * Feeds settings as JSON under a topic and checks the rules that the journey, the daily challenge
 * and the mini games draw from them. Begin restarts the host with new settings, so a test that
 * calls it repeatedly plays one player through several launches. What must outlast a launch goes
 * through ManagerLocalData, and several tests are about which earlier answer wins over the newer
 * settings.
 */
#include "host/FreshHost.h"
#include "modes/daily/DailyRows.h"
#include "modes/daily/DailyRules.h"
#include "modes/journey/HardnessPlan.h"
#include "modes/journey/JourneyRound.h"
#include "modes/journey/JourneyRules.h"
#include "modes/minigames/MiniGamePlan.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/InstallSource.h"

namespace game {

namespace {

// What the phone's settings say of the modes, and what follows from it for a player.
struct ModeSettings : FreshHost, InstallSource {
  // Read when a plan is asked for, so a test may flip it without calling Begin again.
  bool isNonOrganic = false;
  bool IsNonOrganic() override { return isNonOrganic; }

  // The top-level members of keys become the topic's keys, which a test can later replace singly
  // through phone->Set. The profile is loaded last, once the new run has its settings and install
  // source.
  void Begin(std::string_view topic, std::string_view keys) {
    RestartWithTopic(topic, keys);
    InstallSource::Register(this);
    PlayerProfile::Load();
  }
};

}  // namespace

// --- the journey ---

TEST_F(ModeSettings, AMapsHardnessMustBeExactlyAsLongAsTheMap) {
  for (size_t length : {39u, 40u, 41u}) {
    Begin("topic-8qfuhudv1", fmt::format(R"({{"macro_control":{{"lv_fuuu_target_2":[{}]}}}})",
                                         fmt::join(std::vector<int>(length, 9), ",")));
    EXPECT_EQ(mapHardness->Of(40).size(), 40u);
    // A list of 39 or 41 is dropped whole, neither padded nor cut: the first value is then the
    // built-in -6 instead of the 9 sent.
    EXPECT_EQ(mapHardness->Of(40).front(), length == 40 ? 9 : -6);
  }
}

TEST_F(ModeSettings, OnlyTheLongestMapHasItsOwnEasyAndHardLevels) {
  Begin("topic-8qfuiyo42",
        R"({"single_lv_control":{"base_fuuu_target_adjust_add":[0],"special_fuuu_target_adjust_add":
      {"easy":{"lv_id":[3],"fuuu_target_adjust_add":[-2]},"super_hard":{"lv_id":[9],"fuuu_target_adjust_add":[5]}}}})");
  EXPECT_EQ(attemptHardness->Of(3, 60), std::vector<int>{-2});
  EXPECT_EQ(attemptHardness->Of(9, 60), std::vector<int>{5});
  EXPECT_EQ(attemptHardness->Of(4, 60), std::vector<int>{0});
  // Level 3 has its own -2 on the map of 60, but on the map of 40 it falls back to the base value
  // 0.
  EXPECT_EQ(attemptHardness->Of(3, 40), std::vector<int>{0});
}

TEST_F(ModeSettings, TheJourneyKeepsTheConditionsUnderWhichThePlayerFirstSawIt) {
  auto read = [&](std::string_view isOn, int rounds) {
    Begin("topic-8lk9ijstx",
          fmt::format(R"({{"events_switch":{},"events_unlock_condition":{{"unlock_condition":
                     {{"main_game_round_count":{}}}}}}})",
                      isOn, rounds));
    return std::pair(journeyRules->isOn, journeyRules->rounds);
  };
  // A journey that was off binds nobody, so the next launch may still change both values.
  EXPECT_EQ(read("false", 3), std::pair(false, 3));
  EXPECT_EQ(read("true", 4), std::pair(true, 4));
  EXPECT_EQ(Told("logVantorEvent"), Lines{"logVantorEvent(events_get_vt_unlock_config, False, )"});
  // The stored pair from the launch that was on beats the new settings, and the event is not
  // logged a second time.
  EXPECT_EQ(read("false", 5), std::pair(true, 4));
  EXPECT_EQ(Told("logVantorEvent"), Lines{});

  ManagerLocalData::SetStringData("JourneyVTUnlockData", "{damaged");
  // Without saving, the damaged text would not be there for the restart inside read. Text that
  // cannot be parsed counts as no promise, so the settings of that launch apply and are kept in
  // turn: 5 rounds survive the later 6.
  ManagerLocalData::SaveData();
  EXPECT_EQ(read("true", 5), std::pair(true, 5)) << "nobody knows any more what was promised";
  EXPECT_EQ(read("false", 6), std::pair(true, 5));
}

TEST_F(ModeSettings, TheJourneyOpensWhenEveryConditionIsMet) {
  Begin("topic-8lk9ijstx", R"({"events_switch":true,"events_unlock_condition":{"unlock_condition":
      {"main_game_round_count":1,"main_game_bestscore":50}}})");
  EXPECT_FALSE(journeyRules->AreMet());
  PlayerProfile::AddTotalRound();
  EXPECT_FALSE(journeyRules->AreMet());
  // Reaching the bound is enough: 50 meets 50. Both conditions are looked up anew at each call, so
  // no restart is needed in between.
  PlayerProfile::RaiseBestScore(50);
  EXPECT_TRUE(journeyRules->AreMet());
}

TEST_F(ModeSettings, AnAdOnTheJourneyComesNeitherTooEarlyNorTooOften) {
  auto begin = [&](int journey, int level) {
    Begin("topic-8lk9ijstx", "{}");
    // Set after Begin, so that the restart cannot undo them. The empty settings leave the ad rules
    // at their defaults.
    ManagerLocalData::SetInt("CUR_JOURNEY_ID", journey);
    ManagerLocalData::SetInt("JOURNEY_CUR_LEVEL", level);
  };
  auto ask = [](JourneyAdMoment moment, bool isWon) {
    return JourneyRound::TakeAdTurn(moment, isWon).reason;
  };
  using enum JourneyAdMoment;
  begin(1, 2);
  EXPECT_EQ(ask(LevelEnd, true), "new_protect") << "the level just won was the first";
  EXPECT_EQ(ask(LevelLeft, false), "switch_off");
  // Asked at the same moment as the two before it, this is not held back by a cooling time, so a
  // refused turn starts none. The level was not won, so the current level 2 counts, which is past
  // the protection.
  EXPECT_EQ(ask(LevelEnd, false), "probability");
  SetTime("2026-06-24 08:01:00");
  // One second parts the two answers: 08:01:00 still lies within the cooling time, 08:01:01 is
  // past it.
  EXPECT_EQ(ask(Replay, false), "cool_time");
  SetTime("2026-06-24 08:01:01");
  EXPECT_EQ(ask(Replay, false), "probability");
  begin(2, 1);
  // Far enough on that the cooling time cannot answer first and hide whether the protection
  // applies.
  SetTime("2026-06-24 09:00:00");
  EXPECT_EQ(ask(LevelEnd, true), "probability") << "only the first journey protects";
}

// --- the daily challenge ---

TEST_F(ModeSettings, ThePhoneHearsTheDailyChallengesSwitchAsItStandsNow) {
  auto read = [&](std::string_view isOn) {
    Begin("topic-8kiwr54pb", fmt::format(R"({{"dc_switch":{{"dc_switch":"{}"}}}})", isOn));
    bool isSeenOn = dailyRules->IsOn();
    // Keeps what this launch saw, so that the next one can tell a change and go on counting Index.
    ManagerLocalData::SaveData();
    return isSeenOn;
  };
  EXPECT_FALSE(read("off"));
  EXPECT_EQ(Told(), Lines{"setDailyChallengeSwitch(false)"});
  EXPECT_TRUE(read("on"));
  EXPECT_EQ(Told(), (Lines{R"(report(DC_Unlock_VT_State_Change, {"StateChangeTo":"on","Index":1}))",
                           "setDailyChallengeSwitch(true)"}));
  // Two answers part here: the player who once saw the challenge on keeps it, while the phone is
  // told the present "off".
  EXPECT_TRUE(read("off"));
  EXPECT_EQ(Told(), (Lines{R"(report(DC_Unlock_VT_State_Change, {"StateChangeTo":"off","Index":2}))",
                           "setDailyChallengeSwitch(false)"}));
}

TEST_F(ModeSettings, TheDailyLevelFitsThePlayersGrade) {
  Begin("topic-8k9etvkn4", R"({"difficulty_list":{"audience_base_difficulty_list":[
      {"audience_grade_range":[0,1],"max_gem_count":10},{"audience_grade_range":[2],"max_gem_count":20}]}})");
  EXPECT_EQ(DailyTuning::Of().mostItems, 10);
  PlayerProfile::SetAudienceAbilityGrade(2);
  EXPECT_EQ(DailyTuning::Of().mostItems, 20);
  PlayerProfile::SetAudienceAbilityGrade(7);
  // Grade 7 is in neither list, so no entry applies and the count is 0 instead of that of the
  // nearest grade.
  EXPECT_EQ(DailyTuning::Of().mostItems, 0);
}

// --- the mini games ---

TEST_F(ModeSettings, AnotherUnitBeginsTheWayToTheNextMiniGameAnew) {
  auto read = [&](std::string_view unit) {
    Begin("topic-8i8anz65e", fmt::format(R"({{"chapter_notice_unlock":{{"unit_type":"{}"}}}})", unit));
    // Called for its effect on the stored count, not for the plan it returns.
    MiniGamePlan::Now();
    return ManagerLocalData::GetIntData("cycle_total_eliminate_lines");
  };
  // Makes "score" the known unit first, so that the 12 lines set next belong to it. The same unit
  // then keeps them, while another sets the count back to 0.
  read("score");
  ManagerLocalData::SetInt("cycle_total_eliminate_lines", 12);
  ManagerLocalData::SaveData();
  EXPECT_EQ(read("score"), 12);
  EXPECT_EQ(read("total_lines"), 0);
}

TEST_F(ModeSettings, WhoCameForAMiniGameUnlocksThemByOtherNumbers) {
  Begin("topic-8i8anz65e", R"({"switch":{"function_switch":"on"},"chapter_notice_unlock":{"unlock_num":[10]},
                         "customised_strategy":{"customised_switch":"on","unlock_num":[3]}})");
  EXPECT_EQ(MiniGamePlan::Now().unlocks.unlocks, std::vector<int>{10});
  isNonOrganic = true;
  EXPECT_EQ(MiniGamePlan::Now().unlocks.unlocks, std::vector<int>{3});

  // What the first fetch finds switched on is promised to the player.
  MiniGamePlan::Renew();
  phone->Set("topic-8i8anz65e/switch", R"({"function_switch":"off"})");
  // This replaces the whole key, so the number 3 is gone from the settings too. That the last
  // check still finds it shows that the promise holds the numbers as well as the switch.
  phone->Set("topic-8i8anz65e/customised_strategy", R"({"customised_switch":"off"})");
  MiniGamePlan::Renew();
  EXPECT_EQ(MiniGamePlan::Now().state, "on");
  EXPECT_EQ(MiniGamePlan::Now().unlocks.unlocks, std::vector<int>{3});
}

}  // namespace game
