#include "state/player/AdPlan.h"

#include "app/Lasting.h"
#include "state/neighbours/HostFacts.h"
#include "state/neighbours/RemoteRules.h"

namespace game {

namespace {

struct Plan {
  InterAdsConfig config;
};
InterAdsConfig& My() { return Lasting<Plan>().config; }

InterAdsConfig MildConfig() {
  InterAdsConfig config;
  config.start_time_num = 1;
  config.start_time_unit = "day";
  config.roundover = {.startday = 1, .startrate = 1, .toprate = 1};
  return config;
}

}  // namespace

void AdPlan::Load() {
  My() = HostFacts::Get().LooksLikeFakeClicks() ? MildConfig() : RemoteRules::Get().InterAds();
}

void AdPlan::Set(const InterAdsConfig& config) { My() = config; }

const InterAdsConfig& AdPlan::Config() { return My(); }

}  // namespace game
