#include "ads/loaders/FullScreenLoader.h"

#include <algorithm>
#include <utility>

#include "adevents/tracking/WrapAd.h"
#include "ads/PaidAds.h"
#include "ads/loaders/WaterfallUnits.h"
#include "app/Tools.h"
#include "app/timers/RoutineUtil.h"
#include "base/Clock.h"
#include "host/AdVisit.h"
#include "host/DeferredRuleEvents.h"
#include "host/PlatformBridge.h"
#include "state/neighbours/HostFacts.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Clock;
using engine::Json;

namespace {

std::string NewRequestId() { return adevents::WrapAd::GenerateRequestId(); }

}  // namespace

FullScreenLoader::FullScreenLoader(const Words& words, const Ladder::Words& ladder,
                                   AdServices::FullScreen& ads, AdServices& services, AdFlow& flow)
    : _flow(flow), _words(words), _ads(ads), _services(services), _ladder(ladder, *this) {
  _ads.Listen(OnMainThread(AdServices::Hear([this](const AdNews& news) { Hear(news); })));
}

void FullScreenLoader::Begin() {
  _hasBegun = true;
  _usesLadder = WaterfallUnits::AreOn();
  _ladder.Say("Switch = {}", _usesLadder);
  _usesLadder = _usesLadder && _ladder.Prepare();
  _list = WaterfallUnits::Listed(_words.unitsPath, _words.unit);
  _tasks.Start(RoutineUtil::DelayRealTimeAction(_words.firstLoad, [this] { Load(); }));
}

// Players whose clicks look made up get one cheap unit.
bool FullScreenLoader::UsesLadder() const { return _usesLadder && !HostFacts::Get().LooksLikeFakeClicks(); }

void FullScreenLoader::Load() {
  if (!_hasBegun) return;
  if (UsesLadder()) {
    NoteLoad();
    return _ladder.Load();
  }
  if (HostFacts::Get().LooksLikeFakeClicks())
    _list = {PlatformBridge::getConfigString(_words.markedUnitPath, _words.markedUnit)};
  Log().Say("{}", _words.loadsList);
  LoadList();
}

// Some ads are gone without a word.
bool FullScreenLoader::CheckLoaded(const std::string& unit) {
  bool& isLoaded = _units[unit].isLoaded;
  isLoaded = isLoaded && IsUnitReady(unit);
  return isLoaded;
}

bool FullScreenLoader::IsWanted(const std::string& name) {
  const Unit& unit = _units[name];
  if (!unit.isLoaded && !unit.isLoading) return true;
  Log().Say("adUnit:{} {}", name, unit.isLoaded ? _words.isLoaded : _words.isLoading);
  return false;
}

void FullScreenLoader::NoteLoad() {
  _loadStarted = Clock::UtcMillis();
  Reports::Get().AdEvent(_words.load);
}

int64_t FullScreenLoader::LoadMillis() const { return Clock::UtcMillis() - _loadStarted; }

void FullScreenLoader::LoadUnit(const std::string& unit) {
  _units[unit].isLoading = true;
  if (std::exchange(_hasAskedOffer, true)) return _ads.Load(unit);
  auto offered = [this, unit](bool isOffer, const std::string& answer) {
    _ads.SetExtra(unit, isOffer ? "amazon_ad_response" : "amazon_ad_error", answer);
    _ads.Load(unit);
  };
  _services.AskOffer({PlatformBridge::getConfigString(_words.slotPath, ""), 320, 480, true},
                     OnMainThread(AdServices::Offered(offered)));
}

bool FullScreenLoader::Show() {
  if (!UsesLadder()) return ShowFirst(_list);
  _ladder.UpdateTimers();
  _ladder.Say("{} will be displayed", _ladder.Unit());
  ShowUnit(_ladder.Unit());
  return true;
}

bool FullScreenLoader::ShowFirst(const std::vector<std::string>& units) {
  for (const std::string& unit : units) {
    if (_units[unit].isLoaded) {
      ShowUnit(unit);
      return true;
    }
    Log().Say("{} {}", _words.isMissing, unit);
  }
  return false;
}

void FullScreenLoader::ShowUnit(const std::string& unit) {
  Log().Say("{}{}", _words.isShown, unit);
  _heard.clear();
  _shown = unit;
  _ads.Show(unit, _words.placement);
}

void FullScreenLoader::Hear(const AdNews& news) {
  Log().Hear(news);
  if (news.event == AdEvent::Loaded) return Loaded(news.ad);
  if (news.event == AdEvent::LoadFailed) return LoadFailed(news.ad.adUnit, news.failure);

  if (news.ad.adUnit != _shown) return;  // late, of an older show
  bool isBeginning = news.event == AdEvent::Displayed || news.event == AdEvent::DisplayFailed;
  if (!isBeginning && !_heard.contains(AdEvent::Displayed)) return;
  if (!_heard.insert(news.event).second && news.event != AdEvent::Clicked) return;
  if (isBeginning) _requestId = _units[news.ad.adUnit].requestId;
  if (_requestId.empty()) _requestId = NewRequestId();
  AdInfo ad = news.ad;
  ad.requestId = _requestId;
  ad.placement = Entrance();
  switch (news.event) {
    case AdEvent::Displayed:
      return Displayed(ad);
    case AdEvent::DisplayFailed:
      return DisplayFailed(ad, news.failure.message);
    case AdEvent::Paid:
      return Paid(ad);
    case AdEvent::Clicked:
      return Clicked(ad);
    case AdEvent::Rewarded:
      Reports::Get().AdWent(AdStep::ad_reward, _words.kind, ad.Facts());
      Listener().ReportAdRewarded(ad.adUnit, ad, ad.time);
      return AfterReward(ad);
    default:
      return Hidden(ad);
  }
}

void FullScreenLoader::TellBriefly(std::string_view event, const Json& values, const AdInfo& ad) const {
  AdFacts facts = ad.Facts();
  if (_words.kind == AdKind::rewardedvideo) return Reports::Get().AdEvent(event, values);
  Reports::Get().AdInfoEvent(event, &facts, values);
}

void FullScreenLoader::Loaded(AdInfo ad) {
  Unit& unit = _units[ad.adUnit];
  if (!std::exchange(unit.isLoading, false)) return;
  unit.isLoaded = true;
  unit.failures = 0;
  unit.requestId = ad.requestId = NewRequestId();
  ad.placement = Entrance();
  if (IsOnLadder(ad.adUnit)) {
    _ladder.Loaded(ad.Facts());
  } else {
    TellBriefly(_words.loadFinished, Json::Object({{"Result", "true"}, {"LoadTime", LoadMillis()}}), ad);
  }
  Reports::Get().AdWent(AdStep::request_summary, _words.kind, ad.Facts());
  Listener().ReportAdLoaded(ad.adUnit, ad, 0);
  AfterLoad(ad);
}

void FullScreenLoader::LoadFailed(const std::string& name, const adevents::LoadFailure& failure) {
  Unit& unit = _units[name];
  if (!std::exchange(unit.isLoading, false)) return;
  unit.isLoaded = false;
  unit.failures = CountOn(unit.failures);
  AdFacts facts{.unit = name,
                .placement = Entrance(),
                .requestId = NewRequestId(),
                .answers = AnswersOf(failure.waterfall)};
  Reports::Get().AdWent(AdStep::request_summary, _words.kind, facts, -1, failure.message);
  Listener().ReportAdLoadedFailed(name, failure, 0);
  if (IsOnLadder(name)) {
    _ladder.LoadFailed(failure.message);
  } else {
    Reports::Get().AdEvent(
        _words.loadFinished,
        Json::Object({{"Result", "false"}, {"LoadTime", LoadMillis()}, {"LoadFailReason", failure.message}}));
  }
  AfterFailure(name);
}

void FullScreenLoader::Displayed(const AdInfo& ad) {
  _displayedTime = ad.time;
  TellBriefly(_words.shown, Json::Object({{"Entrance", Entrance()}}), ad);
  Reports::Get().RuleEvent(fmt::format("{}_show", _words.rules));
  AfterShow(ad);
}

void FullScreenLoader::DisplayFailed(const AdInfo& ad, std::string_view why) {
  if (IsOnLadder(ad.adUnit)) _ladder.Closed();
  AdFacts facts = ad.Facts();
  Reports::Get().AdInfoEvent(_words.notShown, &facts, Json::Object({{"DisplayFailReason", why}}));
  _units[ad.adUnit].isLoaded = false;
  AfterNoShow();
}

void FullScreenLoader::Paid(const AdInfo& paid) {
  AdInfo ad = paid;
  ad.revenue = std::max(0.0, ad.revenue);
  std::string text = Tools::ToString(ad.revenue);
  bool isOurs = UsesLadder() || IsApart(ad.adUnit) || std::ranges::find(_list, ad.adUnit) != _list.end();
  AdFacts facts = ad.Facts();
  Reports& reports = Reports::Get();
  auto step = [&](std::string_view name) {
    if (PlatformBridge::WantsDeveloperEvents()) reports.Event(fmt::format("{}_{}", _words.steps, name));
  };

  step("Revenue_Paid");
  PaidAds::TellEarned(_words.kind, ad, isOurs, Entrance());
  step("ES_Event_End");
  reports.AdWent(AdStep::ad_impression, _words.kind, facts);
  Listener().ReportAdDisplayed(ad.adUnit, ad, ad.time);
  step("Roas_Event_End");
  std::string revenue = fmt::format("{}_revenue", _words.rules);
  DeferredRuleEvents::Instance().Add(revenue, text);
  DeferredRuleEvents::Instance().Add(_words.ecpm, text);
  reports.RuleEvent(revenue + "_child", text);

  PaidAds::TellStanding(_words.kind, ad, isOurs, Entrance());
  step("ES_Main_Event_End");
  reports.AdPaid(_words.kind, ad.revenue, &facts);
  reports.TriggerFirst("highcpm", ad.revenue, 0.05);
  _units[ad.adUnit].isLoaded = false;
  if (IsOnLadder(ad.adUnit)) _ladder.TellRevenue(text);
  AfterRevenue(ad, text);
}

void FullScreenLoader::Clicked(const AdInfo& ad) {
  AdVisit::Begin(ad.time);
  Log().Say(" fast click duration {}", ad.time - _displayedTime);
  AdFacts facts = ad.Facts();
  Reports::Get().AdInfoEvent(_words.clicked, &facts, Json::Object({{"Entrance", Entrance()}}));
  Reports::Get().AdWent(AdStep::ad_click, _words.kind, facts, ad.time - _displayedTime);
  Listener().ReportAdClicked(ad.adUnit, ad, ad.time);
  AfterClick(ad);
}

void FullScreenLoader::Hidden(const AdInfo& ad) {
  DeferredRuleEvents::Instance().SendAll();
  if (IsOnLadder(ad.adUnit)) _ladder.Closed();
  _units[ad.adUnit].isLoaded = false;
  AdFacts facts = ad.Facts();
  if (std::optional<int64_t> away = AdVisit::Take())
    Reports::Get().AdWent(AdStep::ad_return, _words.kind, facts, *away);
  Reports::Get().AdInfoEvent(_words.closed, &facts, Json::Object({{"Entrance", Entrance()}}));
  Listener().ReportAdClose(ad.adUnit, ad, 0);
  AfterClose(ad.adUnit);
}

}  // namespace game
