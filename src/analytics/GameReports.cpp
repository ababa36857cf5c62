#include "analytics/GameReports.h"

#include <fmt/format.h>

#include <iterator>
#include <limits>
#include <string>
#include <utility>

#include "analytics/RoundReport.h"
#include "analytics/source/AdDataListener.h"
#include "analytics/source/ClickGuard.h"
#include "analytics/source/KilledAfterAd.h"
#include "analytics/source/Postbacks.h"
#include "analytics/source/SourceListener.h"
#include "analytics/source/Trackers.h"
#include "analytics/source/TrackingServices.h"
#include "analytics/steps/FirstWeek.h"
#include "analytics/steps/LifetimeCounts.h"
#include "analytics/steps/Returns.h"
#include "app/Tools.h"
#include "base/DateTime.h"
#include "board/round/Growth.h"
#include "board/round/GuidePlan.h"
#include "device/DateForm.h"
#include "host/ApplicationLifeCycleManager.h"
#include "host/PlatformBridge.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/player/Milestones.h"
#include "state/store/DayCounter.h"

namespace game {

using engine::Json;

namespace {

constexpr std::string_view reminderTopic = "topic-8mu9rqli3";

void TellOnce(bool AFData::*isTold, std::string_view step) {
  if (std::exchange(Milestones::OfLife().Get().*isTold, true)) return;
  Postbacks::Instance().Tell(step);
  Milestones::OfLife().StoreAlways();
}

std::string Setting(std::string_view path) { return PlatformBridge::getConfigString(path, ""); }

}  // namespace

GameReports::GameReports()
    : _servers(ServerReports::Instance()),
      _revenue({.address = Setting("Application.RevenueReport.Server"),
                .key = Setting("Application.RevenueReport.Key"),
                .group = Setting("Application.RevenueReport.Group")},
               _networks) {}

// --- our own servers ---

void GameReports::Event(std::string_view name, const Json& values) {
  PhoneReports::Event(name, values);
  // Whoever plays past midnight begins a new day with whatever comes next. While the game starts, the profile
  // has more to do with a new day and begins it itself.
  if (GameGlobals::IsResourceLoaded) PlayerProfile::UpdateActiveDay();
  _servers.Event(name, values);
}
void GameReports::AdRecord(std::string_view json, std::string_view adChance) {
  PhoneReports::AdRecord(json, adChance);
  _servers.Ad(json, adChance);
}
void GameReports::BannerReturnRecord(std::string_view json, std::string_view adChance) {
  PhoneReports::BannerReturnRecord(json, adChance);
  _servers.BannerReturn(json, adChance);
}

// --- whoever brought the player, and the phone's statistics ---

void GameReports::TriggerEvent(std::string_view name) { Postbacks::Instance().Tell(name); }
void GameReports::TriggerFirst(std::string_view name, double value, double threshold) {
  Postbacks::Instance().TellFirst(name, value, threshold);
}
void GameReports::TriggerRevenue(std::string_view name, double revenue, const Json& ad) {
  Postbacks& postbacks = Postbacks::Instance();
  postbacks.TellRevenue(name, revenue, ad);
  postbacks.TellRevenueOfVersion(fmt::format("{}_{}", name, PlatformBridge::GetAppVersionCode()), revenue,
                                 ad);
}
void GameReports::TriggersChanged() { Postbacks::Instance().RulesChanged(); }
double GameReports::Postback(std::string_view name, double value) {
  return Postbacks::Instance().DrawValue(name, value);
}
void GameReports::CountEvent(std::string_view name) {
  LogHelper::LogFormat("PlatformBridge-------logEvent {}", name);
  Trackers::Instance().TellFlurry(name);
}

// --- a player's life with the game ---

void GameReports::RoundPlayed(CountedRounds rounds) { LifetimeCounts::RoundPlayed(rounds); }
void GameReports::TimePlayed(CountedRounds rounds, int seconds) {
  LifetimeCounts::TimePlayed(rounds, seconds);
}
void GameReports::LevelReached(int level) { LifetimeCounts::LevelReached(level); }
void GameReports::DailyChallengeUnlocked() {
  TellOnce(&AFData::DailyChallengeUnlock, "dailychallenge_unlock");
}
void GameReports::MiniGameUnlocked() { TellOnce(&AFData::MiniGameUnlock, "minigame_unlock"); }
void GameReports::RatedHighly() { Postbacks::Instance().TellAppsFlyer("rate_4_over"); }

// --- the game opens ---

void GameReports::Begin() { AdDataListener::Instance(); }
void GameReports::StartTrackers() {
  SourceListener::Instance();
  Trackers::Instance().Start();
}
void GameReports::LimitDataUse(bool isLimited) { Facebook::LimitDataUse(isLimited); }
void GameReports::BoardOpened() { ClickGuard::Instance().AskService(); }

// "1": the player left while an ad filled the screen, and is back within a minute. The ad may have driven him
// out.
void GameReports::LastSessionEnded() {
  KilledAfterAd::Report();
  constexpr int64_t soon = 60'000;
  bool hasLeftAd = PlayerProfile::IsAdOpen();
  if (hasLeftAd) PlayerProfile::SetAdOpen(false);
  int64_t left = ApplicationLifeCycleManager::LastPause();
  bool isBackSoon = left > 0 && engine::DateTime::Now().Stamp() - left <= soon;
  RuleEvent("app_open_last_kill", hasLeftAd && isBackSoon ? "1" : "0");
}

void GameReports::RemindersAreOn() {
  if (PlayerProfile::NotifyPermission) TopicEvent(reminderTopic, "push_is_on", "");
}

void GameReports::OpenedByReminder(std::string_view data) {
  Json reminder;
  if (Json::TryParse(data, reminder) && reminder.IsObject()) {
    Json values = Json::Object();
    for (std::string_view name : {"PushMode", "PushType", "PushTypeID", "PushTime", "PushDay"})
      values.Set(name, reminder[name]);
    Event("Launch_From_Push", values);
  }
  TopicEvent(reminderTopic, "launch_from_push", "");
}

void GameReports::AppOpened(bool isRestart, bool isRoundOver) {
  if (!isRestart) Event(isRoundOver ? "App_Open_RoundOver" : "App_Open_Without_RoundOver", {});
}

void GameReports::FirstOpenToday() {
  Returns::NoteFirstOpen();
  _revenue.SendPhone();
}
void GameReports::DayBegan() { FirstWeek::DayBegan(); }
void GameReports::Returned() { Returns::Check(); }

// How this phone writes dates: once a day.
void GameReports::Started() {
  DayCounter opened("LastOpenAppTime", "MM/dd/yyyy HH:mm:ss");
  bool isFirstToday = opened.Today() == 0;
  opened.Add();
  if (!isFirstToday) return;
  std::string pattern = engine::ShortDateForm(), order = Tools::ConvertDateFormat(pattern);
  int code = order == "年/月/日" ? 1 : order == "月/日/年" ? 2 : order == "日/月/年" ? 3 : 4;
  LogHelper::LogFormat("SendLocalDateFormat shortDatePattern: {}", pattern);
  LogHelper::LogFormat("SendLocalDateFormat format: {}", order);
  LogHelper::LogFormat("SendLocalDateFormat formatCode: {}", code);
  Event("Local_Date_Format",
        Json::Object({{"FormatCode", code}, {"DateFormat", engine::DateTime::Today().ToString(pattern)}}));
}

// --- the player and the round ---

void GameReports::RoundState() { RoundReport::Send(); }

void GameReports::GuideSteps(int slides, int journeySlides) {
  int all = slides + journeySlides;
  if (all != 10 && all != 30 && all != 50 && all != 100) return;
  if (!PlayerProfile::IsFirstGame()) return;
  const RoundStatus& round = GameGlobals::Round;
  Event(fmt::format("First{}Steps", all),
        Json::Object({{"eliminate_count", round.clearedRows},
                      {"nearly_die_times", round.rescues.warnings},
                      {"combo_times", round.combos.total},
                      {"GuideVersion", guidePlan->version},
                      {"EventStepsRate", static_cast<float>(journeySlides) / static_cast<float>(all)}}));
}

void GameReports::GrowthOfRows() {
  const GrowthPlan::Level& growth = Growth::Setup();
  Event("user_growth_modify", Json::Object({{"side_blank_rate", growth.rows.sideGapRate},
                                            {"initial_line_height", growth.rows.atStart},
                                            {"buff_ratio", growth.score.factor}}));
}

void GameReports::AbilityGradeChanged(int from) {
  int grade = PlayerProfile::AudienceAbilityGrade(), change = grade - from;
  Event("Audience_Ability_Grade_Change",
        Json::Object({{"TimesTotal", PlayerProfile::AudienceAbilityChangeCount()},
                      {"CurrentGrade", from},
                      {"GradeChangeAmount", change},
                      {"ChangeActiveDay", PlayerProfile::ActiveDay()}}));
  RuleEvent("ability_grade_change", std::to_string(change));
  PlatformBridge::SetCustomUserPropertyDoubleImmediately("audience_ability_grade", grade);
  if (grade >= 1 && grade <= 5)
    Trackers::Instance().TellAppsFlyer(fmt::format("audience_ability_grade_{}", grade));
}

void GameReports::NewUserAbilityGrade(int grade) {
  PlatformBridge::SetCustomUserPropertyDoubleImmediately("audience_ability_grade_new_user", grade);
}

void GameReports::NewUserAbility(float score) {
  struct Step {
    std::string_view name;
    float from;
  };
  constexpr Step steps[]{{"new_user_ability_1", 1},          {"new_user_ability_2", 2},
                         {"new_user_ability_3", 3},          {"new_user_ability_3point3", 3.3f},
                         {"new_user_ability_3point5", 3.5f}, {"new_user_ability_3point8", 3.8f},
                         {"new_user_ability_4", 4},          {"new_user_ability_5", 5}};
  if (!PlayerProfile::IsFirstGame()) return;
  for (size_t i = 0; i < std::size(steps); ++i) {
    float below = i + 1 < std::size(steps) ? steps[i + 1].from : std::numeric_limits<float>::infinity();
    Postbacks::Instance().TellBetween(steps[i].name, score, steps[i].from, below);
  }
}

void GameReports::ShortcutShown(std::string_view kind) {
  Event("Maingame_Shortcut_Show", Json::Object({{"ShortcutType", kind}}));
}
void GameReports::ShortcutClicked(std::string_view kind) {
  Event("Maingame_Shortcut_Click", Json::Object({{"ShortcutType", kind}}));
}
void GameReports::ShortcutLiked(std::string_view kind, int howMuch) {
  RuleEvent(fmt::format("main_game_shortcut_like_{}", kind), std::to_string(howMuch));
}

}  // namespace game
