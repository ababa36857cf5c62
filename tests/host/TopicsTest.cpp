#include "host/FreshHost.h"
#include "host/Vibrations.h"
#include "host/beans/DailyChallenge.h"
#include "host/beans/Journey.h"
#include "host/beans/MiniGameList.h"
#include "host/topics/Topic.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/RemoteRules.h"

using namespace game;
using engine::Json;

namespace {

struct Topics : FreshHost {};

// Remembers which keys of which topics the game asks for.
struct CuriousHost : LocalHost {
  using LocalHost::LocalHost;
  std::set<std::string> asked;
  std::string Call(std::string_view method, std::span<const std::string> arguments) override {
    if (method.starts_with("getVantor")) asked.insert(arguments[0] + "/" + arguments[1]);
    return LocalHost::Call(method, arguments);
  }
};

}  // namespace

TEST_F(Topics, ARecordIsAskedForOnceAndKeptByItsHolders) {
  CuriousHost curious;
  Host::Use(&curious);
  auto held = vibrations.Share();
  curious.asked.clear();
  EXPECT_EQ(vibrations.Share(), held);
  EXPECT_TRUE(curious.asked.empty());

  vibrations.Drop();
  EXPECT_NE(vibrations.Share(), held);
  EXPECT_EQ(held->state, "off");
}

TEST_F(Topics, AValueReadsTheSameInWhateverFormItComes) {
  struct Case {
    const char *value, *text;
    int whole;
    double real;
    bool flag;
  };
  // Unreadable values leave 7, 7.5 and true.
  const Case cases[] = {{"null", "", 7, 7.5, true},
                        {"1000", "1000", 1000, 1000, true},
                        {R"("1000")", "1000", 1000, 1000, true},
                        {"2.5", "2.5", 7, 2.5, true},
                        {R"(" 3 ")", " 3 ", 3, 3, true},
                        {"99999999999", "99999999999", 7, 99999999999.0, true},
                        {"false", "False", 7, 7.5, false},
                        {R"("FALSE")", "FALSE", 7, 7.5, false},
                        {R"("off")", "off", 7, 7.5, true},
                        {R"({"b":2})", R"({"b":2})", 7, 7.5, true}};
  for (auto& one : cases) {
    RestartWithTopic("topic-a", fmt::format(R"({{"key":{{"Member":{}}}}})", one.value));
    Topic topic("topic-a");
    int whole = 7;
    double real = 7.5;
    bool flag = true;
    topic.Read("key/Member", whole);
    topic.Read("key/Member", real);
    topic.Read("key/Member", flag);
    EXPECT_EQ(topic.Text("key/Member", "none"), one.text);
    EXPECT_EQ(whole, one.whole) << one.value;
    EXPECT_EQ(real, one.real) << one.value;
    EXPECT_EQ(flag, one.flag) << one.value;
    EXPECT_EQ(topic.Text("key/member", "none"), "none") << "names of single members keep their letter case";
  }
}

TEST_F(Topics, AWholeRecordIsReadCompletelyOrNotAtAll) {
  struct Case {
    const char* value;
    std::vector<int> interval;
    int first;
  };
  const Case cases[] = {{R"({"level_interval":[5],"FIRST_SHOW_EVENTS":"3","new":1})", {5}, 3},
                        {R"("{\"level_interval\":[5]}")", {5}, 1},
                        {R"({"level_interval":[5],"first_show_events":"many"})", {}, 1},
                        {R"({"level_interval":[5],"game_type_interval_cycle":[{"count":2.5}]})", {}, 1},
                        {R"("[1,")", {}, 1},
                        {"[]", {}, 1}};
  for (auto& one : cases) {
    RestartWithTopic("topic-8yyx9xk5o", fmt::format(R"({{"minigame_show_strategy":{}}})", one.value));
    auto shown = VantorManager::GeJourneyMultiGamePlayStrategy().MiniGameShowStrategy;
    EXPECT_EQ(shown.LevelInterval, one.interval) << one.value;
    EXPECT_EQ(shown.FirstShowEvents, one.first) << one.value;
  }
}

TEST_F(Topics, AMapsHardnessMustBeExactlyAsLongAsTheMap) {
  for (size_t length : {39u, 40u, 41u}) {
    RestartWithTopic("topic-8qfuhudv1", fmt::format(R"({{"macro_control":{{"lv_fuuu_target_2":[{}]}}}})",
                                                    fmt::join(std::vector<int>(length, 9), ",")));
    auto hardness = VantorManager::GetJourneyMultipleLvDifficultyBean().MacroControl.LvFuuuTarget2;
    EXPECT_EQ(hardness.size(), 40u);
    EXPECT_EQ(hardness.front(), length == 40 ? 9 : -6);
  }
}

// --- what was once on stays on ---

TEST_F(Topics, TheJourneyKeepsTheConditionsUnderWhichThePlayerFirstSawIt) {
  auto read = [&](std::string_view isOn, int rounds) {
    RestartWithTopic("topic-8lk9ijstx",
                     fmt::format(R"({{"events_switch":{},"events_unlock_condition":{{"unlock_condition":
                     {{"main_game_round_count":{}}}}}}})",
                                 isOn, rounds));
    auto config = VantorManager::GetJourneyGeneralSettingsVtConfig();
    return std::pair(config.events_switch, config.main_game_round_count);
  };
  EXPECT_EQ(read("false", 3), std::pair(false, 3));
  EXPECT_EQ(read("true", 4), std::pair(true, 4));
  EXPECT_EQ(Told("logVantorEvent"), Lines{"logVantorEvent(events_get_vt_unlock_config, False, )"});
  EXPECT_EQ(read("false", 5), std::pair(true, 4));
  EXPECT_EQ(Told("logVantorEvent"), Lines{});
}

TEST_F(Topics, ThePhoneHearsTheDailyChallengesSwitchAsItStandsNow) {
  auto read = [&](std::string_view isOn) {
    RestartWithTopic("topic-8kiwr54pb", fmt::format(R"({{"dc_switch":{{"dc_switch":"{}"}}}})", isOn));
    auto config = VantorManager::GetLevelSystemVTConfig();
    ManagerLocalData::SaveData();
    return config.daily_challenge_switch;
  };
  EXPECT_EQ(read("off"), "off");
  EXPECT_EQ(Told(), Lines{"setDailyChallengeSwitch(false)"});
  EXPECT_EQ(read("on"), "on");
  EXPECT_EQ(Told(), (Lines{R"(report(DC_Unlock_VT_State_Change, {"StateChangeTo":"on","Index":1}))",
                           "setDailyChallengeSwitch(true)"}));
  EXPECT_EQ(read("off"), "on");
  EXPECT_EQ(Told(), (Lines{R"(report(DC_Unlock_VT_State_Change, {"StateChangeTo":"off","Index":2}))",
                           "setDailyChallengeSwitch(false)"}));
}

TEST_F(Topics, AnotherUnitBeginsTheWayToTheNextMiniGameAnew) {
  auto read = [&](std::string_view unit) {
    RestartWithTopic("topic-8i8anz65e",
                     fmt::format(R"({{"chapter_notice_unlock":{{"unit_type":"{}"}}}})", unit));
    VantorManager::GetMiniGameListStrategy();
    return ManagerLocalData::GetIntData("cycle_total_eliminate_lines");
  };
  read("score");
  ManagerLocalData::SetInt("cycle_total_eliminate_lines", 12);
  ManagerLocalData::SaveData();
  EXPECT_EQ(read("score"), 12);
  EXPECT_EQ(read("total_lines"), 0);
}

// --- what the phone itself decides ---

TEST_F(Topics, MalformedVibrationsGiveTheBuiltInOnes) {
  RestartWithTopic("topic-8a21ixizu", R"({"configs":{"switchflag":"on","combo":5}})");
  EXPECT_EQ(vibrations->experiment, "none_shake");
  EXPECT_EQ(vibrations->special_gold.parts, (std::vector<int64_t>{0, 1000, 0, 0}));
  EXPECT_FALSE(vibrations->AreOn());
}

TEST_F(Topics, AnAdPlanIsReadFromItsText) {
  struct Case {
    const char* text;
    Entrance expected;
  };
  const Case cases[] = {{"[0,0,0,0,0,1,30,5,2]", {0, 0, 0, 0, 0, 1, 30, 5, 2}},
                        {"[1,0.5,1,2,3,4]", {1, 0.5f, 1, 2, 3, 4}},
                        {"[2,0.5]", {2, 0.5f}},
                        {"[1,x,1,0,0,1]", {1, 0, 1}},
                        {"", {}}};
  for (auto& one : cases) {
    RestartWithTopic("topic-8c4cu59nz", fmt::format(R"({{"entrance_plan":{{"replay":"{}"}}}})", one.text));
    EXPECT_EQ(engine::ToJson(RemoteRules::Get().InterAds().replay), engine::ToJson(one.expected)) << one.text;
  }
}
