#include "ads/loaders/WaterfallUnits.h"
#include "assets/Files.h"
#include "board/round/SecondChanceRules.h"
#include "board/tools/ToolChestPlan.h"
#include "host/FreshHost.h"
#include "host/Vibrations.h"
#include "host/topics/RemoteRecord.h"
#include "house/House.h"
#include "modes/minigames/MiniGameLevels.h"
#include "services/phone/ReminderPlan.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/RemoteRules.h"
#include "strategy/MainGameStrategy.h"

using namespace game;
using engine::Json;

namespace {

// Brings all rooms into this program, also those that no test names.
[[gnu::used]] const auto everyRoom = &House::Open;

// What the phone decides, in every room of the house.
struct Settings : FreshHost {};

Json Read(const char* file) { return Json::Parse(*engine::Files::ReadFile(file)); }
const Json& Defaults() {
  static const Json defaults = Read("tests/house/defaults.json");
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

}  // namespace

TEST_F(Settings, AnEmptySettingsFileGivesTheBuiltInDefaults) {
  for (auto& [name, expected] : Defaults().All())
    EXPECT_EQ(Json::Parse(AnyRemoteRecord::Print(name).value_or("null")).Pretty(), expected.Pretty()) << name;
  for (const std::string& name : AnyRemoteRecord::Names()) EXPECT_TRUE(Defaults().Find(name)) << name;
}

TEST_F(Settings, EachMemberOfTheLargeRecordsHasItsPlaceInTheTopic) {
  Json members = Read("tests/house/members.json");
  Restart(members.Text());
  for (auto& [name, expected] : members["records"].All())
    ExpectMembers(Json::Parse(*AnyRemoteRecord::Print(name)), expected, name);
}

TEST_F(Settings, TheShippedSettingsSwitchOnWhatThereIs) {
  Json settings = Read("content/host/settings.json");
  CuriousHost curious(settings);
  Host::Use(&curious);
  for (auto& [name, unused] : Defaults().All()) AnyRemoteRecord::Print(name);
  EXPECT_TRUE(RemoteRules::Get().HintSwitch());
  EXPECT_TRUE(RemoteRules::Get().HintIntroductionSwitch());
  MainGameStrategy::Instance().GameStart(false);
  EXPECT_TRUE(MainGameStrategy::Instance().IsOnThisRound());
  EXPECT_TRUE(secondChance->isOn);
  EXPECT_TRUE(toolChestPlan->isOn);
  EXPECT_FALSE(toolChestPlan->rules.empty());
  EXPECT_TRUE(MiniGameLevels::HasGifts());
  // This device can neither remind nor vibrate.
  EXPECT_FALSE(reminderPlan->isOn);
  EXPECT_FALSE(vibrations->AreOn());

  // A key that nobody asks for is a misspelt one.
  for (auto& [topic, keys] : settings["topics"].All())
    for (auto& [key, value] : keys.All())
      EXPECT_TRUE(curious.asked.contains(topic + "/" + key)) << topic << " " << key;
}

TEST_F(Settings, ALineStrategyOnceOnStaysOn) {
  RestartWithTopic("topic-8w727xysx", R"({"settings":{"switch":true}})");
  EXPECT_TRUE(MainGameStrategy::Instance().IsOn());
  ManagerLocalData::SaveData();
  Restart();
  EXPECT_TRUE(MainGameStrategy::Instance().IsOn());
}

TEST_F(Settings, AShortLadderOfAdUnitsLeavesItsLastRungsOut) {
  RestartWithTopic("topic-8cgzs57xb",
                   R"({"strategy":{"switch":"on","config":{"cool_time":{"reward":{"midtimer":9}}}},
      "ad_id":{"reward":{"H":["a","b"],"M":["c","d"],"L":["e"]}}})");
  auto ladder = WaterfallUnits::Config(AdKind::rewardedvideo);
  EXPECT_EQ(
      (Lines{ladder.HighId1, ladder.HighId2, ladder.HighId3, ladder.MidId1, ladder.MidId2, ladder.LowId}),
      (Lines{"a", "b", "", "c", "d", "e"}));
  EXPECT_EQ(ladder.MidTimer, 9);
  EXPECT_EQ(WaterfallUnits::Config(AdKind::interstitial).MidTimer, 300);

  EXPECT_TRUE(WaterfallUnits::AreOn());
  engine::Preferences::SetInt("ivt_status", 1);
  phone->Set("Application.AdConfig.IVT.Switch", "true");
  EXPECT_FALSE(WaterfallUnits::AreOn()) << "not for players whose clicks look made up";
}

TEST_F(Settings, ThePlayerHearsOfNoConnectionOnlyAfterTheWordTrue) {
  auto isOn = [&](std::string_view value) {
    RestartWithTopic("topic-8j3wewm38", fmt::format(R"({{"enable":{{"enable":{}}}}})", value));
    return Json::Parse(*AnyRemoteRecord::Print("ConnectionRules"))["isOn"].AsBool();
  };
  EXPECT_FALSE(isOn("true"));
  EXPECT_TRUE(isOn(R"("true")"));
}

TEST_F(Settings, AMalformedWordAboutTheChestIsNeverSaid) {
  RestartWithTopic("topic-8wpy9xzq5",
                   R"({"box_show_strategy":{"box_toast":{"not_click_box_round":"never"}}})");
  EXPECT_EQ(toolChestPlan->toast.again, 999);
  EXPECT_TRUE(toolChestPlan->toast.chests.empty());
}
