#include "base/Clock.h"
#include "canvas/Label.h"
#include "controls/Button.h"
#include "fonts/Lettering.h"
#include "host/SystemTongue.h"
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

TEST_F(StartUp, ADownloadBringsAFontForTheTitlesOfALanguage) {
  auto size = [](std::string_view text, std::string font) {
    return Lettering::All().Layout(text, {.font = std::move(font), .size = 100}, {}).size;
  };
  Say("ja", "");
  Vec2 latin = size("Best", "heading"), japanese = size("旅", "heading");

  std::filesystem::create_directories(folder / "bundle");
  std::filesystem::copy("content/fonts/Nunito-ExtraBold.ttf", folder / "bundle/Japanese.otf");
  Files::AddRoot(folder / "bundle");
  LocalizationManager::Instance().LoadLocalization();
  EXPECT_NE(size("Best", "heading"), latin);
  EXPECT_EQ(size("Best", "title"), latin) << "buttons stay as they are";
  EXPECT_EQ(size("旅", "heading"), japanese) << "a sign that it lacks";
  Say("zh", "");
  EXPECT_EQ(LocalizationManager::Instance().GetTitleBundleFontAsset(), std::nullopt);
}

TEST_F(StartUp, TheSystemsLanguageIsThePlayers) {
  using Settings = std::map<std::string, std::string>;
  static Settings now;
  struct Case {
    Settings settings;
    const char *texts, *country;
  };
  const Case cases[] = {
      {{}, "en", "US"},
      {{{"LANG", "C.UTF-8"}}, "en", "US"},
      {{{"LANG", "de_AT.UTF-8"}}, "de", "AT"},
      {{{"LANG", "fr"}}, "fr", "US"},
      {{{"LANGUAGE", "zh_TW:en"}, {"LANG", "en_GB.UTF-8"}}, "zh-TW", "TW"},
      {{{"LANG", "zh_HK.UTF-8"}}, "zh-TW", "HK"},
      {{{"LANG", "zh_Hant-TW.UTF-8"}}, "zh-TW", "TW"},
      {{{"LANGUAGE", "zh"}, {"LANG", "zh_MO.UTF-8"}}, "zh-TW", "MO"},
      {{{"LANG", "zh_CN.GB18030"}}, "zh-Hans", "CN"},
      {{{"LANGUAGE", "eo:cy_GB:pt_BR"}, {"LANG", "en_US.UTF-8"}}, "pt", "BR"},
      {{{"LC_ALL", "C"}, {"LANGUAGE", "de"}, {"LANG", "de_DE.UTF-8"}}, "en", "US"},
      {{{"LC_ALL", "ja_JP.UTF-8"}, {"LC_MESSAGES", "ko_KR"}, {"LANG", "sv_SE"}}, "ja", "JP"},
      {{{"LC_MESSAGES", "ko_KR"}, {"LANG", "sv_SE"}}, "ko", "KR"},
      {{{"LANG", "nn_NO.UTF-8"}}, "nb", "NO"},
      {{{"LANG", "no_NO"}}, "nb", "NO"},
      {{{"LANG", "id_ID.UTF-8"}}, "id", "ID"},
      {{{"LANG", "eo_XX.UTF-8"}}, "en", "XX"}};
  for (const Case& one : cases) {
    now = one.settings;
    SystemTongue tongue = SystemTongue::Read([](std::string_view name) {
      auto set = now.find(std::string(name));
      return set == now.end() ? std::string() : set->second;
    });
    phone.Set("getLocalLanguage", tongue.language);
    phone.Set("getCountry", tongue.country);
    LocalizationManager::Instance().SelectLocale(LocalizationManager::GetAvailableLocalesIndex());
    EXPECT_EQ(LocalizationManager::Instance().GetSelectedCode(), one.texts)
        << engine::ToJson(one.settings).Text();
    EXPECT_EQ(tongue.country, one.country) << engine::ToJson(one.settings).Text();
  }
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
