#include "assets/Files.h"
#include "host/FreshHost.h"
#include "host/beans/Ads.h"
#include "host/beans/DailyChallenge.h"
#include "host/beans/Difficulty.h"
#include "host/beans/IceBlocks.h"
#include "host/beans/Journey.h"
#include "host/beans/LineStrategy.h"
#include "host/beans/Menus.h"
#include "host/beans/MiniGameList.h"
#include "host/beans/SecondChance.h"
#include "host/beans/Vibration.h"
#include "host/topics/ConfigText.h"
#include "host/topics/MainGameVantorConfig.h"
#include "host/topics/Topic.h"
#include "state/ManagerLocalData.h"
#include "state/records/InterAdsConfig.h"

using namespace game;
using engine::Json;

namespace {

struct Topics : FreshHost {};

Json Read(const char* file) { return Json::Parse(*engine::Files::ReadFile(file)); }
const Json& Defaults() {
  static const Json defaults = Read("tests/host/defaults.json");
  return defaults;
}

// The members named by `expected`, whole or broken numbers alike.
void ExpectMembers(const Json& got, const Json& expected, const std::string& path) {
  if (expected.IsObject()) {
    for (auto& [name, value] : expected.All()) ExpectMembers(got[name], value, path + "/" + name);
  } else if (expected.IsArray() && got.Size() == expected.Size()) {
    for (size_t i = 0; i < expected.Size(); ++i) ExpectMembers(got[i], expected[i], path);
  } else if (expected.IsNumber() && got.IsNumber()) {
    EXPECT_EQ(got.AsDouble(), expected.AsDouble()) << path;
  } else {
    EXPECT_EQ(got.Text(), expected.Text()) << path;
  }
}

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

TEST_F(Topics, AnEmptySettingsFileGivesTheBuiltInDefaults) {
  for (auto& [name, expected] : Defaults().All())
    EXPECT_EQ(Json::Parse(ConfigText(name).value_or("null")).Pretty(), expected.Pretty()) << name;
}

TEST_F(Topics, EachMemberOfTheLargeRecordsHasItsPlaceInTheTopic) {
  Json members = Read("tests/host/members.json");
  Restart(members.Text());
  for (auto& [name, expected] : members["records"].All())
    ExpectMembers(Json::Parse(*ConfigText(name)), expected, name);
}

TEST_F(Topics, TheShippedSettingsSwitchOnWhatThereIs) {
  Json settings = Read("content/host/settings.json");
  CuriousHost curious(settings);
  Host::Use(&curious);
  for (auto& [name, unused] : Defaults().All()) ConfigText(name);
  EXPECT_TRUE(VantorManager::GetHintSwitch());
  EXPECT_TRUE(VantorManager::GetHintIntroductionSwitch());
  EXPECT_FALSE(MainGameVantorConfig::Instance().MainGameMacroStrategyString().empty());
  EXPECT_FALSE(MainGameVantorConfig::Instance().MainGameMicroStrategyString().empty());
  EXPECT_FALSE(MainGameVantorConfig::Instance().MainGameScriptLibString().empty());

  EXPECT_TRUE(Config().SecondChanceStrategy()->FunctionSwitch);
  EXPECT_TRUE(Config().TimeLimitedRewardConfig()->show_switch);
  EXPECT_FALSE(Config().TimeLimitedRewardConfig()->appear_strategy.empty());
  EXPECT_TRUE(VantorManager::GetChapterRewardStrategySwitch());
  // This device can neither remind nor vibrate.
  EXPECT_FALSE(Config().GetNotificationSwitch());
  EXPECT_FALSE(Config().GetShakeSwitch());
  EXPECT_TRUE(MainGameVantorConfig::Instance().MainGameStrategySwitchBean()->StrategySwitch);

  // A key that nobody asks for is a misspelt one.
  for (auto& [topic, keys] : settings["topics"].All())
    for (auto& [key, value] : keys.All())
      EXPECT_TRUE(curious.asked.contains(topic + "/" + key)) << topic << " " << key;
}

TEST_F(Topics, ARecordIsAskedForOnceAndKeptByItsHolders) {
  CuriousHost curious;
  Host::Use(&curious);
  auto held = Config().DifficultyStrategyConfig();
  curious.asked.clear();
  EXPECT_EQ(Config().DifficultyStrategyConfig(), held);
  EXPECT_TRUE(curious.asked.empty());

  Config().SetDifficultyStrategyConfigNull();
  EXPECT_NE(Config().DifficultyStrategyConfig(), held);
  EXPECT_EQ(held->length_by_step, 100);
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

    std::string object = fmt::format(R"({{"Member":{}}})", one.value);
    EXPECT_EQ(VantorManager::GetConfigString(object, "Member", "none"), one.text);
    EXPECT_EQ(VantorManager::GetConfigInt(object, "Member", 7), one.whole) << one.value;
    EXPECT_EQ(VantorManager::GetConfigDouble(object, "Member", 7.5), one.real) << one.value;
    EXPECT_EQ(VantorManager::GetConfigBoolean(object, "Member", true), one.flag) << one.value;
    EXPECT_EQ(VantorManager::GetConfigString("[1,", "Member", "none"), "none");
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

TEST_F(Topics, AMalformedListCostsItsGroupAndNothingElse) {
  RestartWithTopic("topic-8em15kyvd", R"({
      "base_block_create_strategy": {"block_size_distribution": {"cycle": [1, 2], "size_flex_ratio": ["a"],
                                                                "cycle_step_length": 5}},
      "special_interpose_strategy": {"auto_fit_strategy": {"user_level_factor": {
          "minimun_fit_ratio_die_separate": [0.5], "fit_ratio_decline_speed_die": [9]}}}})");
  auto difficulty = VantorManager::GetDifficultyStrategyConfig();
  EXPECT_EQ(difficulty.cycle, (std::vector<int>{11, 11}));
  EXPECT_EQ(difficulty.cycle_step_length, 5);
  EXPECT_EQ(difficulty.fit_ratio_decline_speed_die, std::vector<float>{9});
  EXPECT_EQ(difficulty.minimun_fit_ratio_die_separate, std::vector<float>{0.5f});
  EXPECT_FALSE(difficulty.minimun_fit_ratio_notdie_separate);
}

TEST_F(Topics, TheIceScoresAreStretched) {
  auto scores = [&](std::string_view list, double first, double gap) {
    RestartWithTopic(
        "topic-8fu9e8567",
        fmt::format(R"({{"ice_block_general_strategy":{{"score_list":{}}},"ice_block_feature_strategy":
                     {{"first_ice_block_score_ratio":{},"score_list_scale_ratio":{}}}}})",
                    list, first, gap));
    return VantorManager::GetIceBlockStrategyConfig().score_list;
  };
  EXPECT_EQ(scores("[100,200,400]", 0.5, 1), (std::vector<float>{50, 100, 200}));
  EXPECT_EQ(scores("[100,200,400]", 1, 0), (std::vector<float>{100, 100, 100}));
  EXPECT_EQ(scores("[100,200,400]", 2, 0.5), (std::vector<float>{200, 300, 500}));
  EXPECT_EQ(scores("[]", 1, 1).front(), 6000);
}

TEST_F(Topics, OnlySomeSecondChancesHaveACaseAndMakeTheBoardEasier) {
  std::string keys =
      R"({"switch":true,"case_id":4,"difficulty_after_revive":{"fragment":{"fragment_cd_adj":3}}})";
  for (auto [id, easier, group] : {std::tuple("topic-8rpjlaor7", 0, 0), std::tuple("topic-8urhpoj3c", 3, 4),
                                   std::tuple("topic-8w5zyfimu", 3, 0)}) {
    RestartWithTopic(id, keys);
    auto chance = VantorManager::GetSecondChanceStrategy(id);
    EXPECT_TRUE(chance.FunctionSwitch);
    EXPECT_EQ(chance.DifficultyAfterRevive.Fragment.FragmentCdAdj, easier) << id;
    EXPECT_EQ(chance.CaseId, group) << id;
  }
}

TEST_F(Topics, MalformedVibrationsGiveTheBuiltInOnes) {
  RestartWithTopic("topic-8a21ixizu", R"({"configs":{"switchflag":"on","combo":5}})");
  auto shake = VantorManager::GetAndroidShakeConfig();
  EXPECT_EQ(shake.ESID, "none_shake");
  EXPECT_EQ(shake.special_gold.mode, (std::vector<int64_t>{0, 1000, 0, 0}));
  EXPECT_EQ(shake.switchflag, "off");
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

TEST_F(Topics, ALineStrategyOnceOnStaysOn) {
  RestartWithTopic("topic-8w727xysx", R"({"settings":{"switch":true}})");
  EXPECT_TRUE(VantorManager::GetMainGameStrategySwitchBean().StrategySwitch);
  ManagerLocalData::SaveData();
  Restart();
  EXPECT_TRUE(VantorManager::GetMainGameStrategySwitchBean().StrategySwitch);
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

// --- ads and menus ---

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
  for (auto& one : cases)
    EXPECT_EQ(engine::ToJson(VantorManager::GetEntrance(one.text)), engine::ToJson(one.expected)) << one.text;
}

TEST_F(Topics, AShortLadderOfAdUnitsLeavesItsLastRungsOut) {
  RestartWithTopic("topic-8cgzs57xb",
                   R"({"strategy":{"switch":"on","config":{"cool_time":{"reward":{"midtimer":9}}}},
      "ad_id":{"reward":{"H":["a","b"],"M":["c","d"],"L":["e"]}}})");
  auto ladder = VantorManager::GetRewardVideoWaterfallConfig();
  EXPECT_EQ(
      (Lines{ladder.HighId1, ladder.HighId2, ladder.HighId3, ladder.MidId1, ladder.MidId2, ladder.LowId}),
      (Lines{"a", "b", "", "c", "d", "e"}));
  EXPECT_EQ(ladder.MidTimer, 9);
  EXPECT_EQ(VantorManager::GetInterstitialWaterfallConfig().MidTimer, 300);

  EXPECT_TRUE(VantorManager::IsWaterfallCustomizationOn());
  engine::Preferences::SetInt("ivt_status", 1);
  phone->Set("Application.AdConfig.IVT.Switch", "true");
  EXPECT_FALSE(VantorManager::IsWaterfallCustomizationOn()) << "not for players whose clicks look made up";
}

TEST_F(Topics, TheNoConnectionPopupNeedsTheWordTrue) {
  RestartWithTopic("topic-8j3wewm38", R"({"enable":{"enable":true}})");
  EXPECT_FALSE(VantorManager::GetNoConnectionPopupConfig().IsSwitchOn);
  RestartWithTopic("topic-8j3wewm38", R"({"enable":{"enable":"true"}})");
  EXPECT_TRUE(VantorManager::GetNoConnectionPopupConfig().IsSwitchOn);
}

TEST_F(Topics, AMalformedToolBoxToastKeepsQuiet) {
  RestartWithTopic("topic-8wpy9xzq5",
                   R"({"box_show_strategy":{"box_toast":{"not_click_box_round":"never"}}})");
  auto toast = VantorManager::GetTimeLimitedRewardConfig().boxToast;
  EXPECT_EQ(toast.not_click_box_interval, 999);
  EXPECT_TRUE(toast.not_click_box_round.empty());
}
