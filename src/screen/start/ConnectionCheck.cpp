#include "screen/start/ConnectionCheck.h"

#include "app/Tools.h"
#include "app/timers/RoutineUtil.h"
#include "host/PlatformBridge.h"
#include "host/topics/RemoteRecord.h"
#include "services/dialogs/DialogController.h"
#include "services/dialogs/notices/NoInternetConnectionDialog.h"
#include "state/LogHelper.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

// For each reason "connection_alert_popup" tells the player, anything else keeps quiet.
struct ConnectionRules {
  bool isOn = false;
  std::string noPermission, airplaneMode, wifiOff, silentWifi, otherwise;
  std::string wayOut;  // "force_quit": the dialog offers to close the game
  Fields(isOn, noPermission, airplaneMode, wifiOff, silentWifi, otherwise, wayOut)

  static ConnectionRules Read(const Topic& topic) {
    Topic scenario = topic / "popup_strategy_for_scenarios";
    // The text "true" switches it on, the JSON value true doesn't.
    return {.isOn = topic.Text("enable/enable") == "true",
            .noPermission = scenario.Text("no_permission"),
            .airplaneMode = scenario.Text("airplane_mode"),
            .wifiOff = scenario.Text("cellular_wlan_off"),
            .silentWifi = scenario.Text("no_connection_with_wifi"),
            .otherwise = scenario.Text("no_connection_environment"),
            .wayOut = topic.Text("fail_to_connect_strategy/fail_to_connect_strategy")};
  }
};
RemoteRecord<ConnectionRules> connectionRules{"topic-8j3wewm38"};

void ReportTopic(std::string_view reason) {
  Reports::Get().TopicEvent("topic-8j3wewm38", fmt::format("connection_status_{}", reason));
}

}  // namespace

void ConnectionCheck::Begin() {
  if (connectionRules->isOn) RoutineUtil::Instance().Run(Check());
}

engine::Task<> ConnectionCheck::Check() {
  bool isOnline = false;
  co_await Tools::CheckInternetConnection([&](bool answered) { isOnline = answered; });
  if (!isOnline) co_return TellIsOffline();
  LogHelper::Log("Internet Available");
  ReportTopic("normal");
}

void ConnectionCheck::TellIsOffline() {
  struct Reason {
    bool holds;
    const std::string& strategy;
    std::string_view source, name;
  };
  const Reason reasons[] = {
      {PlatformBridge::IsAirPlaneModeOn(), connectionRules->airplaneMode, "airplane_mode", "airplane_mode"},
      {!PlatformBridge::IsWifiEnabled(), connectionRules->wifiOff, "wifi_enable", "cellular_wlan_off"},
      {PlatformBridge::IsWifiConnected(), connectionRules->silentWifi, "wifi_connect",
       "no_connection_with_wifi"},
      {true, connectionRules->otherwise, "wifi_environment", "no_connection_environment"}};
  int status = 0;
  for (const Reason& reason : reasons) {
    ++status;
    if (!reason.holds || reason.strategy != "connection_alert_popup") continue;
    DialogController::Open<NoInternetConnectionDialog>(reason.source, connectionRules->wayOut);
    ReportTopic(reason.name);
    Reports::Get().Event("connection_status", engine::Json::Object({{"connection_status", status}}));
    return LogHelper::LogFormat("offline: {}, {}", reason.name, reason.strategy);
  }
}

}  // namespace game
