#include "base/Clock.h"
#include "canvas/Label.h"
#include "controls/Button.h"
#include "services/FreshServices.h"
#include "services/dialogs/upgrade/AppVersion.h"
#include "services/localization/LocalizationManager.h"
#include "state/neighbours/Collections.h"
#include "state/neighbours/RoundRules.h"

namespace game {

using namespace engine;

namespace {

struct Tables final : RoundRules {
  int loads = 0;
  Task<> Load() override {
    ++loads;
    co_return;
  }
};
// They fail, take for ever or come as a test wants.
struct Shells final : Collections {
  int loads = 0;
  bool fails = false, hangs = false;
  Task<> Load() override {
    ++loads;
    if (fails) throw std::runtime_error("the shells are gone");
    co_await Until([this] { return !hangs; });
  }
};

struct StartUp : FreshServices {
  Tables tables;
  Shells shells;
  void SetUp() override {
    FreshServices::SetUp();
    RoundRules::Register(&tables);
    Collections::Register(&shells);
    Template("GameScene3", R"(<scene><object name="Pool"/></scene>)");
    Template("LoadingScene", R"(<scene><object name="LoadingCanvas"><LoadingScene/></object></scene>)");
  }
  static bool IsPlaying() { return World::FindScene("GameScene3") && !World::FindScene("LoadingScene"); }
  static Object* Panel() { return Object::Find("LoadFailure(Clone)"); }
  static void TapRetry() { Panel()->GetBelow<Button>()->Tap(); }
  std::string Say(std::string_view language, std::string_view id) {
    phone.Set("getLocalLanguage", language);
    LocalizationManager::GetInstance().SelectLocale(LocalizationManager::GetAvailableLocalesIndex());
    return LocalizationManager::GetInstance().GetString(id);
  }
};

}  // namespace

TEST_F(StartUp, LeadsIntoTheGame) {
  World::LoadBeside("LoadingScene");
  EXPECT_FALSE(GameGlobals::IsResourceLoaded);
  World::Pass(1);
  EXPECT_TRUE(GameGlobals::IsResourceLoaded);
  EXPECT_TRUE(IsPlaying());
  EXPECT_EQ(ManagerLocalData::GetIntData("COLD_START_TIMES"), 1);
  EXPECT_EQ(Told("onJSInited").size(), 1u);
}

TEST_F(StartUp, AFailedLoadMayBeTriedAgain) {
  shells.fails = true;
  World::LoadBeside("LoadingScene");
  World::Pass(1);
  ASSERT_TRUE(Panel());
  EXPECT_EQ(World::FindScene("GameScene3"), nullptr);

  TapRetry();
  World::Pass(0.1);
  EXPECT_TRUE(Panel()) << "it failed again";

  shells.fails = false;
  TapRetry();
  World::Pass(1);
  EXPECT_TRUE(IsPlaying());
  EXPECT_EQ(shells.loads, 3);
  EXPECT_EQ(tables.loads, 1) << "what was loaded stays as it is";
}

TEST_F(StartUp, NobodyWaitsForEverForALoadThatHangs) {
  shells.hangs = true;
  World::LoadBeside("LoadingScene");
  World::Pass(10);
  EXPECT_FALSE(Panel());
  World::Pass(11);
  EXPECT_TRUE(Panel());
  shells.hangs = false;
  World::Pass(1);
  EXPECT_TRUE(IsPlaying()) << "it came after all";
}

TEST_F(StartUp, AGameWithoutAScreenIsNoEndlessLoading) {
  Template("GameScene3", "<scene/>");
  World::LoadBeside("LoadingScene");
  World::Pass(1);
  ASSERT_TRUE(Panel());
  TapRetry();
  World::Pass(0.1);
  EXPECT_TRUE(Panel());
}

TEST_F(StartUp, ThePhonesLanguageChoosesTheTexts) {
  EXPECT_EQ(Say("de", "100003"), "März");
  EXPECT_EQ(Say("xx", "100003"), "March");
  EXPECT_EQ(Say("ja", "100003"), "3月");
  for (auto [language, index] : {std::pair("id", 9), {"in", 9}, {"pt", 15}, {"zh", 1}, {"", 0}}) {
    phone.Set("getLocalLanguage", language);
    EXPECT_EQ(LocalizationManager::GetAvailableLocalesIndex(), index) << language;
  }
  phone.Set("getLocalLanguage", "zh");
  for (auto [country, code] : {std::pair("TW", "zh-TW"), {"HK", "zh-TW"}, {"SG", "zh-Hans"}}) {
    phone.Set("getCountry", country);
    LocalizationManager::Instance().SelectLocale(LocalizationManager::GetAvailableLocalesIndex());
    EXPECT_EQ(LocalizationManager::Instance().GetSelectedCode(), code);
  }
  LocalizationManager::Instance().SelectLocale(0);

  Label& label = *Make(R"(<label words="110003"/>)").Get<Label>();
  label.SayWords("110015");
  EXPECT_EQ(label.Reads(), "Slide the block into the gap to fill the row");
  std::string german = Say("de", "110015");
  EXPECT_NE(german, "Slide the block into the gap to fill the row");
  EXPECT_EQ(label.Reads(), german) << "what stands on the screen follows";
  EXPECT_NE(LocalizationManager::GetInstance().GetString("130048", 93).find("93"), std::string::npos);
}

TEST_F(StartUp, VersionsAreComparedByTheirNumbers) {
  EXPECT_TRUE(AppVersion::IsBefore("1.9.0", "1.10.0"));
  EXPECT_FALSE(AppVersion::IsBefore("1.10.0", "1.9"));
  EXPECT_FALSE(AppVersion::IsBefore("1.2.0", "1.2"));
  EXPECT_TRUE(AppVersion::IsBefore("1.2.a", "1.2.b"));

  phone.Set("getAppVersionName", "\"1.2.0\"");
  EXPECT_FALSE(AppVersion::IsOutdated()) << "1.0.0 unless the configuration says otherwise";
  phone.Set("Application.CheckVersion.Version", "\"1.10.0\"");
  EXPECT_TRUE(AppVersion::IsOutdated());
  phone.Set("Application.CheckVersion.EndTime", "\"2026-10-1\"");
  SetTime("2026-09-30 23:00:00");
  EXPECT_FALSE(AppVersion::MustUpgrade());
  SetTime("2026-10-01 01:00:00");
  EXPECT_TRUE(AppVersion::MustUpgrade());
}

}  // namespace game
