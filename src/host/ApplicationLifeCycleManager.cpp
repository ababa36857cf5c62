#include "host/ApplicationLifeCycleManager.h"

#include <fmt/format.h>

#include "app/Tools.h"
#include "base/Clock.h"
#include "base/DateTime.h"
#include "host/neighbours/Screens.h"
#include "state/GameGlobals.h"
#include "state/LogTag.h"
#include "state/ManagerLocalData.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"
#include "state/store/DayCounter.h"
#include "state/store/StoredValue.h"

namespace game {

using engine::Json;

namespace {

constexpr std::string_view warmStartsKey = "WARM_START_TIMES", pauseKey = "ApplicationPauseTimeStamp";
constexpr Stored<int> sessions{"session_count"};
constexpr double delayWarmStartTime = 0.1;
constexpr engine::TimeSpan sessionPause{122 * engine::TimeSpan::perSecond};  // between two that count

constexpr LogTag note("ApplicationPause------");

// Where the player left the game: the next cold start may lead back there.
struct Exit {
  std::string_view quitBackType, exitFrom;
};
Exit WhereThePlayerIs() {
  constexpr Exit daily{"dc", "daily_challenge"}, miniGames{"minigame", "minigames"},
      events{"event", "events"};
  const ModeOfPlay& mode = ModeOfPlay::Current();
  auto& journey = Journey::Get();
  if (!mode.HasPages()) return miniGames;
  if (mode.Section() == "dc" || DailyChallenge::Get().IsCalendarShown()) return daily;
  if ((mode.Section() == "minigame" || MiniGames::Get().IsListShown()) && !journey.IsInInsertedLevel())
    return miniGames;
  if (mode.Section() == "event" || journey.IsMapShown() || journey.IsInInsertedLevel()) return events;
  if (Screens::Get().IsGameOverShown()) return {"classic", "classic_mode"};
  if (Screens::Get().IsHomePageShown()) return {"menu", "menu"};
  return {"homepage", "classic_mode"};
}

}  // namespace

void ApplicationLifeCycleManager::LetReturnsBringAds() {
  note("warm_start start to work");
  _warmStarted = true;
}

int64_t ApplicationLifeCycleManager::LastPause() {
  return Tools::CastValueLong(Json(ManagerLocalData::GetStringData(pauseKey)));
}

int ApplicationLifeCycleManager::Sessions() { return sessions.Get(); }

void ApplicationLifeCycleManager::OnBannerClick() {
  _bannerClick = true;
  note("OnBannerClick{}", engine::DateTime::Now().ToString("MM/dd/yyyy HH:mm:ss.fff"));
}
void ApplicationLifeCycleManager::OnAdShow() {
  _adShowing = true;
  note("OnAdShow");
}
void ApplicationLifeCycleManager::OnAdClose() {
  _adShowing = false;
  _warmStartByAdClose = true;
  note("OnAdClose");
}
void ApplicationLifeCycleManager::OnAdClosedEarlier() {
  _adShowing = false;
  note("OnAdClose");
}
void ApplicationLifeCycleManager::OnAdFail() {
  _adShowing = false;
  note("OnAdFail");
}

void ApplicationLifeCycleManager::Created() { Owner().KeepAcrossScenes(); }

// The start of the game counts as a return as well.
void ApplicationLifeCycleManager::Started() {
  Reports::Get().Started();
  Resumed();
}

void ApplicationLifeCycleManager::Paused() {
  auto now = fmt::to_string(engine::DateTime::Now().Stamp());
  ManagerLocalData::SetStringData(pauseKey, now);
  ManagerLocalData::SaveData();
  Json values = Json::Object({{"timestamp", now}});
  if (IsAfterLoading) {
    auto exit = WhereThePlayerIs();
    PlayerProfile::SetLastQuitBackType(std::string(exit.quitBackType));
    values.Set("ExitFrom", exit.exitFrom);
  }
  Reports::Get().Event("exit_from_app", values);
}

void ApplicationLifeCycleManager::Resumed() { Run(WarmStartSoon()); }

engine::Task<> ApplicationLifeCycleManager::WarmStartSoon() {
  co_await engine::Seconds(delayWarmStartTime);
  WarmStart();
}

void ApplicationLifeCycleManager::WarmStart() {
  int64_t now = engine::DateTime::Now().Stamp();
  if (now / 1000 == _prevWorkTime) {
    note("return from repeatCall");
    return;
  }
  _prevWorkTime = now / 1000;

  PlayerProfile::UpdateActiveDay();
  Reports::Get().Returned();
  CountSession();
  int returns = CountOn(ManagerLocalData::GetIntData(warmStartsKey));
  ManagerLocalData::SetIntData(warmStartsKey, returns);
  MiniGames::Get().OpenedWarm(returns);

  if (CameFromAd()) return;
  note(" WarmStart ad Start");
  Ads::Get().ShowWarmStartAd();
}

// The stored time is when the session began, not when the player was last here.
void ApplicationLifeCycleManager::CountSession() {
  DayCounter begun("session_update_timestamp", DayCounter::millis);
  if (!begun.IsAgainAfter(sessionPause)) return;
  begun.Add();
  sessions.Add();
  ManagerLocalData::SaveData();
}

// A closed ad and a clicked banner excuse one return each, a running ad excuses all.
bool ApplicationLifeCycleManager::CameFromAd() {
  if (!_warmStarted) {
    note("return from warmStarted is not true");
  } else if (std::exchange(_warmStartByAdClose, false)) {
    note("return from warmStartByAdClose");
  } else if (std::exchange(_bannerClick, false)) {
    note("return from banner click");
  } else if (_adShowing) {
    note("return from ad display");
  } else {
    return false;
  }
  return true;
}

}  // namespace game
