#include "ads/direct/DirectAd.h"

#include <algorithm>
#include <utility>

#include "adevents/tracking/WrapAd.h"
#include "ads/AdPolicy.h"
#include "ads/AdStatistics.h"
#include "ads/CoveredGame.h"
#include "ads/PaidAds.h"
#include "ads/services/AdLog.h"
#include "app/Tools.h"
#include "app/timers/RoutineUtil.h"
#include "base/Clock.h"
#include "host/PlatformBridge.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Clock;
using engine::Json;

namespace {

constexpr std::string_view network = "Google AdMob", format = "INTER";

const AdLog adLog{"AdMobInterstitialManager-------",
                  {"", "", "interstitial ad opened ", "interstitial ad failed to open ",
                   "interstitial ad recorded an impression ", "interstitial ad recorded a click ", "",
                   "interstitial ad closed "}};

bool IsAtStart(AdPlace place) { return place == AdPlace::ColdStart || place == AdPlace::WarmStart; }

InterAdEntrance EntranceOf(AdPlace place) {
  if (place == AdPlace::ColdStart) return InterAdEntrance::ColdStart;
  return place == AdPlace::WarmStart ? InterAdEntrance::WarmStart : AdPolicy::LastAllowed();
}

void Tell(const std::function<void()>& listener) {
  if (auto kept = listener) kept();  // it may well put another one in its place
}

}  // namespace

std::optional<std::string> DirectAd::UnitBetweenScreens() {
  if (!PlatformBridge::IsLTVControlOpen()) return std::nullopt;
  Json units;
  Json::TryParse(PlatformBridge::getConfigList("Application.LTVControl.Interstitial"), units);
  return units[0].AsText();
}

std::string DirectAd::ChooseUnit() {
  std::optional<std::string> unit = UnitBetweenScreens();
  if (!unit)
    return PlatformBridge::getConfigString("Application.AdConfig.AdmobAdunit",
                                           "ca-app-pub-0000000000000000/0000000001");
  return unit->empty() ? "ca-app-pub-0000000000000000/0000000002" : *unit;
}

Json DirectAd::Describe() const {
  return Json::Object({{"AdUnitID", _unit}, {"AdUnitFormat", format}, {"NetworkName", network}});
}

void DirectAd::Load() {
  if (_ad) return;
  if (_unit.empty()) _unit = ChooseUnit();
  _loadStarted = Clock::UtcMillis();
  Reports::Get().AdEvent("Load_Interstitial_Ad");
  int load = ++_loads;
  auto loaded = [this, load](std::shared_ptr<AdServices::DirectAd> ad, const std::string& error) {
    Loaded(load, std::move(ad), error);
  };
  auto hear = [this, load](const AdNews& news) {
    if (load == _held) Hear(news);
  };
  _services.LoadDirect(_unit, OnMainThread(AdServices::DirectLoaded(loaded)),
                       OnMainThread(AdServices::Hear(hear)));
}

void DirectAd::Loaded(int load, std::shared_ptr<AdServices::DirectAd> ad, const std::string& error) {
  if (_ad) return;  // an earlier load was late, but still the first
  if (!ad) LogHelper::LogError("interstitial ad failed to load an ad with error : " + error);
  Json values = Describe();
  values.Set("Result", ad ? "true" : "false");
  values.Set("LoadTime", Clock::UtcMillis() - _loadStarted);
  Reports::Get().AdEvent("Interstitial_Ad_Load_Finish", values);
  _requestId = adevents::WrapAd::GenerateRequestId();
  Reports::Get().AdWent(AdStep::request_summary, AdKind::splash, {.requestId = _requestId});
  if (ad) _held = load;
  _ad = std::move(ad);
  Tell(_ad ? _listener.loaded : _listener.loadFailed);
}

void DirectAd::Show(AdPlace place) {
  _place = place;
  _isShowing = true;
  Reports::Get().AdEvent("Ready_Show_Interstitial_Ad", Json::Object({{"Entrance", NameOf(place)}}));
  _tasks.Stop(_patience);
  _patience = _tasks.Start(RoutineUtil::DelayAction(CoveredGame::longestSilence, [this] { Close(); }));
  _wasSeen = false;
  CoveredGame::Instance().Cover();
  _ad->Show();
}

void DirectAd::Hear(const AdNews& news) {
  adLog.Hear(news);
  if (!_isShowing) return;
  switch (news.event) {
    case AdEvent::Displayed:
      return Displayed();
    case AdEvent::DisplayFailed:
      return NotShown();
    case AdEvent::Paid:
      return Paid(std::max(0.0, news.ad.revenue));
    case AdEvent::Hidden: {
      Json values = Describe();
      values.Set("Entrance", NameOf(_place));
      Reports::Get().AdEvent("Interstitial_Ad_Closed", values);
      return Close();
    }
    default:
      return;
  }
}

void DirectAd::Displayed() {
  _wasSeen = true;
  Json values = Describe();
  values.Set("Entrance", NameOf(_place));
  Reports::Get().AdEvent("Did_Show_Interstitial_Ad", values);
  Reports::Get().AdSeen(IsAtStart(_place) ? AdKind::splash : AdKind::interstitial, NameOf(_place));
  AdPolicy::CountShown(EntranceOf(_place));
  Tell(_listener.displayed);
}

// Nothing of this show may happen any more.
void DirectAd::NotShown() {
  _isShowing = false;
  _tasks.Stop(_patience);
  _ad.reset();
  CoveredGame::Instance().Uncover(false);
  Tell(std::exchange(_listener, {}).notShown);
}

void DirectAd::Close() {
  if (!std::exchange(_isShowing, false)) return;
  _tasks.Stop(_patience);
  CoveredGame::Instance().Uncover(_wasSeen);
  _ad.reset();
  Tell(_listener.closed);
}

void DirectAd::Paid(double revenue) {
  std::string name = IsAtStart(_place) ? "OV_Splash_Revenue" : "OV_Interstitial_Revenue";
  std::string text = Tools::ToString(revenue);
  Reports& reports = Reports::Get();
  reports.RuleEvent("interstitial_revenue", text);
  if (IsAtStart(_place)) reports.RuleEvent(fmt::format("interstitial_revenue_{}", NameOf(_place)), text);
  AdStatistics::Instance().Record(AdKind::interstitial, revenue * 1000);

  Json values = Describe();
  values.Set("Entrance", NameOf(_place));
  values.Set("af_revenue", text);
  Json standing = AdStatistics::Instance().Report(AdKind::interstitial);
  for (const auto& [key, value] : standing.All()) values.Set(key, value);
  PaidAds::AddLevel(values);
  reports.TriggerRevenue(name, revenue);
  reports.AdWent(AdStep::ad_impression, AdKind::splash,
                 {.unit = _unit,
                  .format = std::string(format),
                  .network = std::string(network),
                  .networkUnit = _unit,
                  .requestId = _requestId,
                  .revenue = revenue});
  reports.AdPaid(AdKind::splash, revenue, nullptr);
  PlayerProfile::AddAdRevenue(static_cast<float>(revenue));
  reports.AdEvent("OV_Interstitial_Revenue", values);
}

}  // namespace game
