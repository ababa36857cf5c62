#include "host/VantorRemoteController.h"

#include "host/PlatformBridge.h"
#include "host/topics/RemoteRecord.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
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
  VantorConfig::Instance().UpdateMiniGameListStrategy();
  MiniGames::Get().ConfigChanged();
  Reports::Get().TriggersChanged();
}

void VantorRemoteController::UpdateVantorConfig(std::string_view topicId) {
  AnyRemoteRecord::TopicFetched(topicId);
  auto& config = VantorConfig::Instance();
  if (topicId == "topic-8c4cu59nz") {
    AdPlan::Load();
  } else if (topicId == "topic-8kiwr54pb") {
    config.UpdateLevelSystemVTConfig();
  } else if (topicId == "topic-8lk9ijstx") {
    config.UpdateJourneyGeneralSettingsVtConfig();
  }
}

}  // namespace game
