#include "ads/direct/StartAds.h"

#include <utility>

#include "ads/AdPolicy.h"
#include "app/timers/RoutineUtil.h"
#include "base/Clock.h"
#include "host/ApplicationLifeCycleManager.h"
#include "input/Touches.h"
#include "services/dialogs/DialogController.h"
#include "services/dialogs/waiting/AdLoadingDialog.h"
#include "state/neighbours/Reports.h"
#include "state/player/AdPlan.h"

namespace game {

using engine::Json;

namespace {

constexpr double retrySeconds = 1;

void LetReturnsBringAds() { ApplicationLifeCycleManager::Instance().LetReturnsBringAds(); }
void HideLoading() { DialogController::Close("AdLoadingDialog"); }

}  // namespace

bool StartAds::TakeTurn(InterAdEntrance entrance, AdPlace place) {
  std::string name(NameOf(place));
  auto [isAllowed, reason] = AdPolicy::TakeTurn(entrance, AdPlan::Config());
  Reports& reports = Reports::Get();
  reports.Event(place == AdPlace::ColdStart ? "Cold_Start" : "Warm_Start",
                Json::Object({{"AdShouldShow", isAllowed ? 1 : 0}}));
  reports.RuleEvent(name, isAllowed ? "1" : "0");
  if (isAllowed) {
    reports.RuleEvent("interstitial_should_show");
    reports.RuleEvent("interstitial_should_show_" + name);
    reports.ShouldShowInterstitial(name);
  } else {
    reports.AdEvent("Should_Not_Show_Interstitial_Ad",
                    Json::Object({{"Entrance", name}, {"Reason", reason}, {"Source", "main_game"}}));
  }
  return isAllowed;
}

engine::Task<> StartAds::ShowColdStart() {
  if (!TakeTurn(InterAdEntrance::ColdStart, AdPlace::ColdStart)) {
    LetReturnsBringAds();
    co_return;
  }
  _mayGoOn = false;
  auto playOn = [this] {
    _mayGoOn = true;
    TryInGame(AdPlace::ColdStart, AdPlan::Config().coldstart.popInGameTime, &LetReturnsBringAds);
  };
  auto closed = [this] {
    _mayGoOn = true;
    LetReturnsBringAds();
  };
  Try(AdPlace::ColdStart, AdPlan::Config().coldstart.waitTime, {.waitedInVain = playOn, .closed = closed});
  co_await engine::Until([this] { return _mayGoOn; });
}

void StartAds::ShowWarmStart() {
  if (!TakeTurn(InterAdEntrance::WarmStart, AdPlace::WarmStart)) return;
  auto playOn = [this] {
    HideLoading();
    TryInGame(AdPlace::WarmStart, AdPlan::Config().warmstart.popInGameTime, nullptr);
  };
  std::function<void()> begin = [this, playOn] {
    Try(AdPlace::WarmStart, AdPlan::Config().warmstart.waitTime,
        {.displayed = &HideLoading, .waitedInVain = playOn, .closed = &HideLoading});
  };
  DialogController::Open<AdLoadingDialog>(begin);
}

void StartAds::TryInGame(AdPlace place, int seconds, const std::function<void()>& over) {
  if (seconds > 0) return Try(place, seconds, {.waitedInVain = over, .closed = over});
  if (over) over();
}

void StartAds::Try(AdPlace place, int seconds, Attempt attempt) {
  _place = place;
  _attempt = std::move(attempt);
  _isTrying = true;
  _tasks.Stop(_retry);
  _tasks.Stop(_wait);
  _wait = _tasks.Start(RoutineUtil::DelayRealTimeAction(seconds, [this] { End(&Attempt::waitedInVain); }));
  Listen();
  if (_ad.CanShow()) return ShowSoon();
  _ad.Load();
}

// Nobody's block is taken out of his hand: the ad waits until he lets go.
void StartAds::ShowSoon() {
  auto show = [](StartAds& ads) -> engine::Task<> {
    co_await engine::Until([] { return engine::Touches::Now().empty(); });
    if (ads._ad.CanShow()) ads._ad.Show(ads._place);
  };
  _tasks.Stop(_show);
  _show = _tasks.Start(show(*this));
}

void StartAds::Listen() {
  auto again = [this] {
    _tasks.Stop(_retry);
    _retry = _tasks.Start(RoutineUtil::DelayRealTimeAction(retrySeconds, [this] { _ad.Load(); }));
  };
  auto notShown = [this, again] {  // the next one may still come in time
    Listen();
    again();
  };
  auto displayed = [this] {
    _tasks.Stop(_wait);
    if (auto tell = _attempt.displayed) tell();
  };
  auto closed = [this] {
    End(&Attempt::closed);
    _ad.Load();
  };
  _ad.Listen(this, {.loaded = [this] { ShowSoon(); },
                    .loadFailed = again,
                    .displayed = displayed,
                    .closed = closed,
                    .notShown = notShown});
}

void StartAds::End(std::function<void()> Attempt::*how) {
  if (!std::exchange(_isTrying, false)) return;
  _tasks.Stop(_retry);
  _tasks.Stop(_wait);
  _tasks.Stop(_show);
  _ad.StopListening(this);
  if (auto over = std::exchange(_attempt, {}).*how) over();
}

}  // namespace game
