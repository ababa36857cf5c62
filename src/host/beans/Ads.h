/*
 * Carries ad settings in separate groups: a flat ladder of ad units with its timers, ad units
 * picked by age in days, ad units picked by ranges, and the events reported to ad networks. The
 * types hold data and no logic. Each group is built from its innermost item outwards, and its last
 * struct is the root that holds the rest.
 */
#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

// The ladder of ad units of one format: the dearest is asked first.
struct WaterfallConfig {
  std::string StrategyType;
  int BackOffMultiplier = 0;
  int ResetTimer = 0;
  int HighTimer = 0;
  int MidTimer = 0;
  // The slots are fixed: three high, two mid and one low. A slot that is not set stays an empty
  // string.
  std::string HighId1;
  std::string HighId2;
  std::string HighId3;
  std::string MidId1;
  std::string MidId2;
  std::string LowId;
  Fields(StrategyType, BackOffMultiplier, ResetTimer, HighTimer, MidTimer, HighId1, HighId2, HighId3, MidId1,
         MidId2, LowId)
};

// Lists of any length, even none, where WaterfallConfig has numbered slots.
struct WaterfallHMLId {
  std::vector<std::string> H;
  std::vector<std::string> M;
  std::vector<std::string> L;
  Fields(H, M, L)
};

struct WaterfallId {
  std::vector<int> age_day;
  WaterfallHMLId reward;
  WaterfallHMLId interstitial;
  WaterfallHMLId banner;
  Fields(age_day, reward, interstitial, banner)
};

struct WaterfallAdId {
  std::vector<WaterfallId> waterfall;
  Fields(waterfall)
};

struct WaterfallPreTimesId {
  std::vector<int> Number;
  std::vector<std::string> H;
  Fields(Number, H)
};

struct WaterfallPreTimesItem {
  std::string Type = "session";
  std::vector<int> Range;
  std::vector<WaterfallPreTimesId> Ids;
  Fields(Type, Range, Ids)
};

// Covers two formats; unlike WaterfallId there is no member for banners.
struct WaterfallPreTimes {
  std::vector<WaterfallPreTimesItem> Reward;
  std::vector<WaterfallPreTimesItem> Interstitial;
  Fields(Reward, Interstitial)
};

// Ad units for certain sessions or days only.
struct WaterfallPreTimesConfig {
  WaterfallPreTimes PreTimes;
  Fields(PreTimes)
};

struct Event_listItem {
  std::string event_name;
  // These three numbers start at 1, so a 0 is not what an unset entry holds.
  double threshold_discount = 1;
  double postback_rate = 1;
  double postback_para_discount = 1;
  Fields(event_name, threshold_discount, postback_rate, postback_para_discount)
};

struct Postback_strategy_listItem {
  std::string media_source;
  // A list, while adset below is one string: an entry can cover several campaigns but names a
  // single ad set.
  std::vector<std::string> campaign;
  std::vector<Event_listItem> event_list;
  std::string adset;
  Fields(media_source, campaign, event_list, adset)
};

// Which milestones are told to the network that brought the player.
struct AcquisitionConfig {
  std::vector<Postback_strategy_listItem> postback_strategy_list;
  Fields(postback_strategy_list)
};

}  // namespace game
