#include "state/player/AdPlan.h"

#include "app/Lasting.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/HostFacts.h"
#include "state/neighbours/RemoteRules.h"

namespace game {

namespace {

struct Plan {
  InterAdsConfig config;
  InterAdsEntranceCount shown;
};
Plan& My() { return Lasting<Plan>(); }

InterAdsConfig MildConfig() {
  InterAdsConfig config;
  config.start_time_num = 1;
  config.start_time_unit = "day";
  config.roundover = {.startday = 1, .startrate = 1, .toprate = 1};
  return config;
}

}  // namespace

void AdPlan::Load() {
  My().config = HostFacts::Get().LooksLikeFakeClicks() ? MildConfig() : RemoteRules::Get().InterAds();
  My().shown = ManagerLocalData::GetTableData<InterAdsEntranceCount>("INTER_ADS_ENTRANCE_COUNT")
                   .value_or(InterAdsEntranceCount{});
}

const InterAdsConfig& AdPlan::Config() { return My().config; }
const InterAdsEntranceCount& AdPlan::ShownToday() { return My().shown; }

}  // namespace game
