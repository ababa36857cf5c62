/*
 * Tells the player that the connection is gone and keeps checking until it is back. Opened picks
 * the buttons by the strategy, Started records the showing and starts the checking task, and
 * Operate handles the taps. The task closes the dialog once a check succeeds.
 */
#include "services/dialogs/notices/NoInternetConnectionDialog.h"

#include "app/Tools.h"
#include "base/Clock.h"
#include "base/Json.h"
#include "host/DeferredRuleEvents.h"
#include "host/PlatformBridge.h"
#include "state/LogHelper.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

constexpr double checkSeconds = 3;

// Taps are recorded only through here; the showing goes to Reports as well.
void Record(std::string_view event) {
  DeferredRuleEvents::Instance().AddOfTopic("topic-8j3wewm38", event, "");
}

}  // namespace

void NoInternetConnectionDialog::Opened(std::string_view source, std::string_view strategy) {
  LogHelper::LogFormat("NoInternetConnection show by {}", source);
  // Any other strategy, an empty one included, shows the cancel button instead of the quit button.
  bool mustQuit = strategy == "force_quit";
  if (quitButton) quitButton->Show(mustQuit);
  if (cancelButton) cancelButton->Show(!mustQuit);
  LogHelper::Log(mustQuit ? "Show quit button." : "Show cancel button.", false);
}

void NoInternetConnectionDialog::Started() {
  Record("popup_show");
  Reports::Get().Event("popup_show", engine::Json::Object({{"popup_show", 0}}));
  Run(CloseWhenBack());
}

engine::Task<> NoInternetConnectionDialog::CloseWhenBack() {
  bool isBack = false;
  while (!isBack) {
    // Unscaled, so the checks go on while game time stands still. The wait comes before the first
    // check, so the task doesn't close the dialog in its first 3 seconds.
    co_await engine::UnscaledSeconds(checkSeconds);
    // isBack lives in the coroutine's frame, so the callback's reference to it stays good while
    // the task is suspended.
    co_await Tools::CheckInternetConnection([&](bool answered) { isBack = answered; });
    LogHelper::Log(isBack ? "Internet Available Now" : "Internet Still Unavailable", false);
  }
  Close();
}

bool NoInternetConnectionDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "quit") {
    LogHelper::Log("Quit button click", false);
    Record("popup_click_cancel_or_quit");
    PlatformBridge::QuitApplication();
  } else if (operation == "fix") {
    LogHelper::Log("Fix button click", false);
    Record("popup_click_settings");
    // The dialog stays open here; CloseWhenBack takes it away when the connection returns.
    PlatformBridge::JumpToSystemWifiSettingPage();
  } else if (operation == "cancel") {
    LogHelper::Log("Cancel button click", false);
    Record("popup_click_cancel_or_quit");
    Close();
  } else {
    return NamedDialog::Operate(operation, argument);
  }
  return true;
}

}  // namespace game
