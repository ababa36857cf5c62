/*
 * Picks the ad unit ids for a player from the remote topic, the phone's settings and a few stored
 * numbers. ReadPlan turns one member of the topic into small structs, and Covers then finds the
 * first entry whose range holds the login day, the count of starts or the number of a load.
 * BeginPeriod chooses a list for the period, and UnitFor takes from that list the unit for one
 * load, or leaves the load to the ladder. The last login day is the only thing written here, and
 * BeginPeriod and IsNewDay must touch it in a fixed order.
 */
#include "ads/loaders/WaterfallUnits.h"

#include <optional>

#include "app/Lasting.h"
#include "base/Json.h"
#include "host/PlatformBridge.h"
#include "host/topics/Topic.h"
#include "services/startup/LoadingScene.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/HostFacts.h"

namespace game {

using engine::Json;

namespace {

constexpr std::string_view lastDayKey = "LastOpenLoginDay";

struct UnitsOfAge {
  std::vector<int> age_day;
  WaterfallHMLId reward, interstitial, banner;
  Fields(age_day, reward, interstitial, banner)
};
struct UnitsByAge {
  std::vector<UnitsOfAge> waterfall;
  Fields(waterfall)
};

struct PeriodUnits {
  std::string Type = "session";
  std::vector<int> Range;
  std::vector<WaterfallPreTimesId> Ids;
  Fields(Type, Range, Ids)
};
struct UnitsByPeriod {
  std::vector<PeriodUnits> Reward, Interstitial;
  Fields(Reward, Interstitial)
};
struct PreTimes {
  UnitsByPeriod periods;
  Fields(As(periods, "PreTimes"))
};

Topic Plan() { return Topic("topic-8cgzs57xb"); }

// A failed read is logged, not thrown, and the plan is returned all the same. Callers have to cope
// with empty lists.
template <class T>
T ReadPlan(std::string_view key, std::string_view step) {
  T plan{};
  if (!Plan().Read(key, plan))
    LogHelper::LogErrorFormat("{} Error: topic-8cgzs57xb {} has a member that doesn't fit", step, key);
  return plan;
}

// Any kind but a rewarded video, a banner too, gets the interstitial's name.
std::string_view NameOf(AdKind format) { return format == AdKind::rewardedvideo ? "reward" : "interstitial"; }

// The upper end is no part of it; -1: there is none.
bool Covers(const std::vector<int>& range, int value) {
  // {2, 5} covers 2, 3 and 4, and {5, -1} covers 5 and all above. A list that hasn't exactly two
  // numbers covers nothing.
  return range.size() == 2 && value >= range[0] && (value < range[1] || range[1] == -1);
}

// Both formats ask, and for both the day is new.
bool IsNewDay(int day) {
  struct Before {
    std::optional<int> day;
  };
  std::optional<int>& before = Lasting<Before>().day;
  // The day is read from the local data once and then kept, because BeginPeriod overwrites the
  // stored one right after asking. With 4 stored and today 5, the second format still compares
  // with 4 and gets true as well.
  if (!before) before = ManagerLocalData::GetIntData(lastDayKey, -2);
  return *before != day;
}

}  // namespace

std::vector<std::string> WaterfallUnits::Listed(std::string_view path, std::string_view otherwise) {
  std::vector<std::string> listed;
  if (Json units; Json::TryParse(PlatformBridge::getConfigList(path), units))
    listed = engine::FromJson<std::vector<std::string>>(units);
  if (listed.empty() && !otherwise.empty()) {
    LogHelper::LogFormat("{}: use default ids", path);
    listed.emplace_back(otherwise);
  }
  for (const std::string& unit : listed) LogHelper::LogFormat("{}: AdUnit is : {}", path, unit);
  return listed;
}

bool WaterfallUnits::AreOn() {
  return !HostFacts::Get().LooksLikeFakeClicks() && Plan().IsOn("strategy/switch");
}

// Three dear units, two in the middle, one cheap one.
WaterfallConfig WaterfallUnits::Config(AdKind format) {
  Topic topic = Plan();
  // These numbers apply where the topic gives none: twelve hours until the reset, five minutes for
  // each pause.
  WaterfallConfig config{.StrategyType = topic.Text("strategy/strategy"),
                         .BackOffMultiplier = 2,
                         .ResetTimer = 43200,
                         .HighTimer = 300,
                         .MidTimer = 300};
  topic.Read("strategy/config/backoff_multiplier", config.BackOffMultiplier);
  topic.Read("strategy/config/reset_timer", config.ResetTimer);
  Topic pauses = topic / "strategy/config/cool_time" / NameOf(format);
  pauses.Read("hightimer", config.HighTimer);
  pauses.Read("midtimer", config.MidTimer);

  std::optional<WaterfallHMLId> ids;
  (topic / "ad_id").Read(NameOf(format), ids);
  // Without ids the timers are still returned, and all six units stay empty.
  if (!ids) return config;
  // Fills the targets in order and moves the ids out of the list. Two ids under H set HighId1 and
  // HighId2 and leave HighId3 empty; ids beyond the expected number are ignored without a log
  // line.
  auto take = [&](std::vector<std::string>& from, std::initializer_list<std::string*> into) {
    if (from.size() < into.size())
      LogHelper::LogErrorFormat("topic-8cgzs57xb ad_id {}: expected 3 units under H, 2 under M, 1 under L",
                                NameOf(format));
    auto id = from.begin();
    for (std::string* unit : into)
      if (id != from.end()) *unit = std::move(*id++);
  };
  take(ids->H, {&config.HighId1, &config.HighId2, &config.HighId3});
  take(ids->M, {&config.MidId1, &config.MidId2});
  take(ids->L, {&config.LowId});
  return config;
}

WaterfallHMLId WaterfallUnits::OfAge(AdKind format) {
  // The order of the groups decides where ranges overlap. If none covers the day, all three lists
  // come back empty.
  for (const UnitsOfAge& group : ReadPlan<UnitsByAge>("ad_id", "GetWaterfallAdId").waterfall)
    if (Covers(group.age_day, PlayerProfile::LoginDayNum()))
      return format == AdKind::rewardedvideo ? group.reward
             : format == AdKind::banner      ? group.banner
                                             : group.interstitial;
  return {};
}

WaterfallUnits::First WaterfallUnits::BeginPeriod(AdKind format) {
  UnitsByPeriod all = ReadPlan<PreTimes>("pre_times", "GetWaterfallPreTimesConfig").periods;
  for (const PeriodUnits& item : format == AdKind::rewardedvideo ? all.Reward : all.Interstitial) {
    // Covers could never accept {0, 0}, as its upper end is excluded. Here it stands for units
    // that apply at any time and begin no new period.
    if (item.Range == std::vector{0, 0}) return {false, item.Ids};
    if (item.Type == "day") {
      int day = PlayerProfile::LoginDayNum();
      LogHelper::LogFormat("Waterfall Customization: GetWaterfallPreTimesIds day = {}", day);
      if (!Covers(item.Range, day)) continue;
      // This has to come before SetInt, since the first call of IsNewDay reads the same key.
      bool isNew = IsNewDay(day);
      ManagerLocalData::SetInt(lastDayKey, day);
      return {isNew, item.Ids};
    }
    // A first cold start counts as 0, so {0, 1} is that start alone. A type other than day and
    // session is compared as 0.
    int starts = item.Type == "session" ? LoadingScene::ColdStarts() - 1 : 0;
    LogHelper::LogFormat("Waterfall Customization: GetWaterfallPreTimesIds session = {}", starts);
    if (Covers(item.Range, starts)) return {true, item.Ids};
  }
  return {};
}

std::string WaterfallUnits::UnitFor(const std::vector<WaterfallPreTimesId>& first, int load) {
  // With Number {1, 3} the loads 1 and 2 get the first unit under H. A matching entry with an
  // empty H ends the search, even if a later one would match too.
  for (const WaterfallPreTimesId& units : first)
    if (Covers(units.Number, load)) return units.H.empty() ? "" : units.H.front();
  return "";
}

}  // namespace game
