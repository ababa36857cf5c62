#include "screen/start/ConnectionCheck.h"

#include "app/Tools.h"
#include "app/timers/RoutineUtil.h"
#include "host/PlatformBridge.h"
#include "host/beans/Menus.h"
#include "host/topics/VantorConfig.h"
#include "services/dialogs/DialogController.h"
#include "services/dialogs/notices/NoInternetConnectionDialog.h"
#include "state/LogHelper.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

void ReportTopic(std::string_view reason) {
  Reports::Get().TopicEvent("topic-8j3wewm38", fmt::format("connection_status_{}", reason));
}

}  // namespace

void ConnectionCheck::Begin() {
  if (VantorConfig::Instance().NoConnectionPopupConfig()->IsSwitchOn) RoutineUtil::Instance().Run(Check());
}

engine::Task<> ConnectionCheck::Check() {
  bool isOnline = false;
  co_await Tools::CheckInternetConnection([&](bool answered) { isOnline = answered; });
  if (!isOnline) co_return TellIsOffline();
  LogHelper::Log("Internet Available");
  ReportTopic("normal");
}

void ConnectionCheck::TellIsOffline() {
  const NoConnectionPopupConfig& config = *VantorConfig::Instance().NoConnectionPopupConfig();
  struct Reason {
    bool holds;
    const std::string& strategy;
    std::string_view source, name;
  };
  const Reason reasons[] = {
      {PlatformBridge::IsAirPlaneModeOn(), config.AirPlaneMode, "airplane_mode", "airplane_mode"},
      {!PlatformBridge::IsWifiEnabled(), config.CellularWlanOff, "wifi_enable", "cellular_wlan_off"},
      {PlatformBridge::IsWifiConnected(), config.NoConnectionWithWifi, "wifi_connect",
       "no_connection_with_wifi"},
      {true, config.NoConnectionEnvironment, "wifi_environment", "no_connection_environment"}};
  int status = 0;
  for (const Reason& reason : reasons) {
    ++status;
    if (!reason.holds || reason.strategy != "connection_alert_popup") continue;
    DialogController::Open<NoInternetConnectionDialog>(reason.source, config.FailToConnectStrategy);
    ReportTopic(reason.name);
    Reports::Get().Event("connection_status", engine::Json::Object({{"connection_status", status}}));
    return LogHelper::Log(fmt::format("offline: {}, {}", reason.name, reason.strategy));
  }
}

}  // namespace game
