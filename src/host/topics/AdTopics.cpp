/*
 * Turns remote topics into settings for interstitial ads, the two waterfall ladders and the
 * acquisition postback. GetInterAdsConfig sends the number list of each entrance, delivered or
 * built in, through GetEntrance, so both kinds are parsed by the same rules. The interstitial and
 * the reward ladder share ReadWaterfall and differ only in the format name, which picks their
 * pauses and unit ids. Nothing is kept here between calls: a getter builds its Topic anew.
 */
#include <fmt/format.h>

#include <array>

#include "app/Tools.h"
#include "app/tools/NumberText.h"
#include "host/beans/Ads.h"
#include "host/topics/Topic.h"
#include "host/topics/VantorManager.h"
#include "state/LogHelper.h"
#include "state/neighbours/HostFacts.h"
#include "state/records/InterAdsConfig.h"

namespace game {

InterAdsConfig VantorManager::GetInterAdsConfig() {
  Topic topic("topic-8c4cu59nz");
  auto plan = [&](std::string_view entrance, std::string_view otherwise) {
    return GetEntrance((topic / "entrance_plan").Text(entrance, otherwise));
  };
  // GetEntrance reads these lists by position. Both have zero for start day, rates and caps and 1
  // for duration; the longer one adds independentColdTime 30, waitTime 5 and popInGameTime 2.
  constexpr std::string_view never = "[0,0,0,0,0,1]", neverAtStart = "[0,0,0,0,0,1,30,5,2]";
  InterAdsConfig config{.cool_time = static_cast<float>(topic.Number("cool_time", 0)),
                        .start_time_unit = topic.Text("start_time/unit", "day"),
                        .start_time_num = 1,
                        .roundover = plan("roundover", "[1,1,1,0,0,1]"),
                        .roundstart = plan("roundstart", never),
                        .coldstart = plan("coldstart", neverAtStart),
                        .warmstart = plan("warmstart", neverAtStart),
                        .replay = plan("replay", never),
                        .bonusgameover = plan("bonusgameover", never)};
  // The preset 1 stands unless Read replaces it.
  topic.Read("start_time/num", config.start_time_num);
  return config;
}

Entrance VantorManager::GetEntrance(std::string_view entranceString) {
  Entrance entrance;
  if (entranceString.empty()) return entrance;

  // The views point into entranceString and copy nothing. Each bracket or comma opens a new part,
  // so "[1,1,1,0,0,1]" gives eight: an empty one before the bracket, six numbers and an empty one
  // after. That is why the numbers start at place 1.
  std::vector<std::string_view> parts{""};
  for (const char& c : entranceString) {
    if (c == ',' || c == '[' || c == ']') {
      parts.emplace_back(&c + 1, 0);
    } else {
      auto& part = parts.back();
      part = {part.empty() ? &c : part.data(), part.size() + 1};
    }
  }
  // A short list leaves the fields it does not reach at their Entrance defaults.
  auto whole = [&](size_t place, int& into) {
    if (place < parts.size()) into = Tools::ParseInt(parts[place]);
  };
  auto real = [&](size_t place, float& into) {
    if (place < parts.size()) into = Tools::ParseFloat(parts[place]);
  };
  whole(1, entrance.startday);
  real(2, entrance.startrate);
  real(3, entrance.toprate);
  whole(4, entrance.startcap);
  whole(5, entrance.topcap);
  whole(6, entrance.duration);
  // Two brackets and eight commas make eleven parts. With another count the last three fields keep
  // their defaults.
  if (parts.size() == 11) {  // nine numbers in brackets
    whole(7, entrance.independentColdTime);
    whole(8, entrance.waitTime);
    whole(9, entrance.popInGameTime);
  }
  if (parts.size() < 7)
    LogHelper::LogErrorFormat("GetEntrance: {}: expected six or nine numbers", entranceString);
  return entrance;
}

bool VantorManager::IsWaterfallCustomizationOn() {
  // When the fake click check hits, the topic is not read at all.
  return !HostFacts::Get().LooksLikeFakeClicks() && Topic("topic-8cgzs57xb").IsOn("strategy/switch");
}

namespace {

// The ladder of one format: three dear units, two in the middle, one cheap one.
WaterfallConfig ReadWaterfall(std::string_view format) {
  Topic topic("topic-8cgzs57xb");
  WaterfallConfig config{.StrategyType = topic.Text("strategy/strategy"),
                         .BackOffMultiplier = 2,
                         .ResetTimer = 43200,
                         .HighTimer = 300,
                         .MidTimer = 300};
  topic.Read("strategy/config/backoff_multiplier", config.BackOffMultiplier);
  topic.Read("strategy/config/reset_timer", config.ResetTimer);
  Topic pauses = topic / "strategy/config/cool_time" / format;
  pauses.Read("hightimer", config.HighTimer);
  pauses.Read("midtimer", config.MidTimer);

  std::optional<WaterfallHMLId> ids;
  (topic / "ad_id").Read(format, ids);
  // Without ids for this format the strategy and timers are still returned, with the unit ids at
  // their defaults.
  if (!ids) return config;
  // Ids fill the slots in order. With two under H, HighId1 and HighId2 are set, the error is
  // logged and HighId3 keeps its default; surplus ids are dropped without a log.
  auto take = [&](std::vector<std::string>& from, std::initializer_list<std::string*> into) {
    if (from.size() < into.size())
      LogHelper::LogErrorFormat("topic-8cgzs57xb ad_id {}: expected 3 units under H, 2 under M, 1 under L",
                                format);
    auto id = from.begin();
    for (std::string* unit : into)
      if (id != from.end()) *unit = std::move(*id++);
  };
  take(ids->H, {&config.HighId1, &config.HighId2, &config.HighId3});
  take(ids->M, {&config.MidId1, &config.MidId2});
  take(ids->L, {&config.LowId});
  return config;
}

}  // namespace

WaterfallConfig VantorManager::GetInterstitialWaterfallConfig() { return ReadWaterfall("interstitial"); }
WaterfallConfig VantorManager::GetRewardVideoWaterfallConfig() { return ReadWaterfall("reward"); }
WaterfallAdId VantorManager::GetWaterfallAdId() {
  return Topic("topic-8cgzs57xb").Whole<WaterfallAdId>("ad_id");
}
WaterfallPreTimesConfig VantorManager::GetWaterfallPreTimesConfig() {
  return Topic("topic-8cgzs57xb").Whole<WaterfallPreTimesConfig>("pre_times");
}

AcquisitionConfig VantorManager::GetAcquisitionConfig() {
  return Topic("topic-8p0m8d1ef").Whole<AcquisitionConfig>("postback_strategy");
}

}  // namespace game
