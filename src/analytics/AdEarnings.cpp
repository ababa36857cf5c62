#include "analytics/AdEarnings.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "analytics/source/Postbacks.h"
#include "analytics/source/Trackers.h"
#include "analytics/source/TrackingServices.h"
#include "analytics/steps/Returns.h"
#include "app/Tools.h"
#include "base/Log.h"
#include "host/PlatformBridge.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Reports.h"
#include "state/player/Milestones.h"
#include "state/records/CountryTier.h"

namespace game {

using engine::Json;

namespace {

constexpr int64_t millisPerDay = 86'400'000;
constexpr std::string_view sumsKey = "country_tier_price_all";
constexpr std::string_view facebook = "Facebook", firebase = "Firebase", mediation = "Firebase_Kaldro";

// "tier1" to "tier4", or "others".
std::string Tier() {
  int tier = CountryTier(PlatformBridge::GetCountry());
  return tier == 0 ? "others" : fmt::format("tier{}", tier);
}

// Firebase can also be told which ad it was; not every phone passes that on.
void TellMediation(std::string_view event, const AdFacts* ad, std::string_view dollars) {
  Json report = Json::Object({{"eventName", event}, {"platform", "Applovin"}});
  if (ad) {
    report.Set("adUnitId", ad->unit);
    report.Set("adFormat", ad->format);
    report.Set("adSource", ad->network);
  }
  report.Set("adRevenue", dollars);
  report.Set("adCurrency", "USD");
  LogHelper::LogFormat("SendFirebaseKaldroEvent: {}", report.Text());
  PlatformBridge::SendFirebaseApplovinEvent(report.Text());
}

// How much a player's ads have to earn to count as a purchase. It stays as it was first, wherever he goes.
float SettlePurchasePrice() {
  constexpr std::string_view key = "country_tier_price_interval";
  constexpr float elsewhere = 0.0225f, prices[]{elsewhere, 0.3f, 0.18f, 0.09f, 0.045f};  // by country tier
  float price = ManagerLocalData::GetFloatData(key, 0);
  if (price != 0) return price;
  auto tier = static_cast<size_t>(CountryTier(PlatformBridge::GetCountry()));
  price = PlatformBridge::getConfigFloat("Application.AdConfig.FBPurchase." + Tier(), prices[tier]);
  ManagerLocalData::SetFloatData(key, price);
  ManagerLocalData::SaveData();
  LogHelper::LogFormat("Current Price Interval is: {}", price);
  return price;
}

// On his first day.
void AddToPurchase(float dollars) {
  constexpr std::string_view key = "facebook_iap";
  if (Returns::MillisSinceFirstOpen() >= millisPerDay) return;
  float sum = ManagerLocalData::GetFloatData(key, 0) + dollars;
  auto [isReached, value] = Postbacks::Instance().DrawWhenReached("fb_purchase", sum, SettlePurchasePrice());
  if (value > 0) Trackers::Instance().TellPurchase(static_cast<float>(value));
  ManagerLocalData::SetFloatData(key, isReached ? 0 : sum);
  ManagerLocalData::SaveData();
}

}  // namespace

void AdEarnings::Paid(float dollars, const AdFacts* ad) {
  AddToPurchase(dollars);
  TellRevenue(dollars, AdRevenueKind::AllAds, ad);
}

void AdEarnings::TellRevenue(float dollars, AdRevenueKind kind, const AdFacts* ad) {
  constexpr std::string_view impression = "ad_impression_revenue";
  if (Postbacks::Instance().DrawValue(impression, dollars) != 0)
    TellMediation(impression, ad, Tools::ToString(dollars));
  if (kind != AdRevenueKind::AllAds) return;
  LogHelper::LogFormat("============ Revenue {}", dollars);
  if (!_events) Load();
  for (Event& event : *_events) Grow(event, dollars, ad);
  Store();
}

// A list or an entry that can't be read costs itself only.
void AdEarnings::Load() {
  _events.emplace();
  Json stored;
  Json::TryParse(ManagerLocalData::GetStringData(sumsKey), stored);
  for (std::string_view service : {facebook, firebase, mediation}) {
    std::string key = fmt::format("Application.AdConfig.Revenue_Event.{}.Ad_Revenue", service);
    std::string text = PlatformBridge::getConfigList(key);
    LogHelper::LogFormat("============ Revenue {}", text);
    Json events;
    if (!text.empty() && !Json::TryParse(text, events))
      engine::Log::Warning("{}: expected a list of events, found {}", key, text);
    for (const Json& event : events.Items()) Add(event, service, stored["Revenues"]);
  }
}

void AdEarnings::Add(const Json& definition, std::string_view service, const Json& stored) {
  const std::string& name = definition["event_name"].AsText();
  const Json& terms = definition["value"][Tier()];
  if (name.empty() || !terms.IsObject())
    return engine::Log::Warning("{}: expected a name, and terms for {}: {}", service, Tier(),
                                definition.Text());
  Event event{.name = name,
              .service = service,
              .scale = static_cast<float>(terms["scale"].AsDouble(1)),
              .threshold = static_cast<float>(terms["threshold"].AsDouble()),
              .days = static_cast<int>(terms["day"].AsInt()),
              .sum = static_cast<float>(stored[name]["currentRevenue"].AsDouble())};
  auto same = std::ranges::find(*_events, name, &Event::name);
  if (same != _events->end()) {
    *same = std::move(event);
  } else {
    _events->push_back(std::move(event));
  }
}

void AdEarnings::Grow(Event& event, float dollars, const AdFacts* ad) const {
  if (event.days != -1 && Returns::MillisSinceFirstOpen() / millisPerDay > event.days) return;
  event.sum += dollars;
  LogHelper::LogFormat("============ Revenue kvp.Value.currentRevenue {}", event.sum);
  float sum = event.sum * event.scale;
  auto [isReached, value] = Postbacks::Instance().DrawWhenReached(event.name, sum, event.threshold);
  if (!isReached) return;
  event.sum = 0;
  Reports::Get().Event(event.name, Json::Object({{"revenue", Tools::ToString(sum)}}));
  if (value <= 0 || event.service == facebook) return;
  std::string text = Tools::ToString(static_cast<float>(value));
  LogHelper::LogFormat("{} send: {} value:{}", event.service, event.name, text);
  if (event.service == firebase) {
    PlatformBridge::SendFirebaseRevenue(event.name, text, "USD");
  } else {
    TellMediation(event.name, ad, text);
  }
}

void AdEarnings::Store() const {
  Json sums = Json::Object();
  for (const Event& event : *_events)
    sums.Set(event.name, Json::Object({{"threshold", event.threshold},
                                       {"day", event.days},
                                       {"scale", event.scale},
                                       {"currentRevenue", event.sum},
                                       {"faceOrFire", event.service}}));
  ManagerLocalData::SetStringData(sumsKey, Json::Object({{"Revenues", std::move(sums)}}).Text());
  ManagerLocalData::SaveData();
}

void AdEarnings::TellSumOfToday(float dollars) {
  struct Step {
    float from;
    bool TopRev::*isTold;
    std::string_view name;
  };
  constexpr Step steps[]{
      {0.022f, &TopRev::top_rev_90, "top_rev_90"}, {0.048f, &TopRev::top_rev_80, "top_rev_80"},
      {0.078f, &TopRev::top_rev_70, "top_rev_70"}, {0.113f, &TopRev::top_rev_60, "top_rev_60"},
      {0.158f, &TopRev::top_rev_50, "top_rev_50"}, {0.216f, &TopRev::top_rev_40, "top_rev_40"},
      {0.298f, &TopRev::top_rev_30, "top_rev_30"}, {0.434f, &TopRev::top_rev_20, "top_rev_20"},
      {0.698f, &TopRev::top_rev_10, "top_rev_10"}};
  TopRev& told = Milestones::OfDay().Get();
  for (const Step& step : steps) {
    if (dollars < step.from || told.*step.isTold) continue;
    Firebase::Tell(step.name);
    told.*step.isTold = true;
    Milestones::OfDay().StoreAlways();
  }
}

}  // namespace game
