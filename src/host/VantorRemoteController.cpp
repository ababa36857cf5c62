#include "host/VantorRemoteController.h"

#include "host/PlatformBridge.h"
#include "host/topics/RemoteRecord.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"
#include "state/player/AdPlan.h"

namespace game {

namespace {
constexpr std::string_view REMOTE_CONFIG_RESULT = "remote_config_result";
}

VantorRemoteController::VantorRemoteController()
    : _haveFetchRemoteConfig(ManagerLocalData::GetIntData(REMOTE_CONFIG_RESULT) == 1) {}

void VantorRemoteController::BroadcastRemoteConfigFetch(bool isFirstFetch) {
  if (isFirstFetch) {
    Reports::Get().TopicEvent("topic-8i8anz65e", "customised_vt_inform");
    Reports::Get().Event(
        "Minigames_Topic_Vt",
        engine::Json::Object({{"BackTime", (engine::DateTime::Now() - _appStartTime).Seconds()}}));
  }
  _haveFetchRemoteConfig = true;
  ManagerLocalData::SetInt(REMOTE_CONFIG_RESULT, 1);
  MiniGames::Get().ConfigChanged();
  Reports::Get().TriggersChanged();
}

void VantorRemoteController::UpdateVantorConfig(std::string_view topicId) {
  if (topicId == "topic-8lk9ijstx") Journey::Get().ReportUnlockStep(JourneyUnlockStep::VtUpdateAvailable);
  AnyRemoteRecord::TopicFetched(topicId);
  if (topicId == "topic-8c4cu59nz") AdPlan::Load();
}

}  // namespace game
