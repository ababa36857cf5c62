#include "analytics/source/TrackingServices.h"

#include <initializer_list>
#include <string>
#include <utility>

#include "app/Lasting.h"
#include "app/Tools.h"
#include "base/Failure.h"
#include "host/Host.h"
#include "host/PlatformBridge.h"
#include "state/LogHelper.h"
#include "tasks/MainThreadTask.h"

namespace game {

using engine::Json;

namespace {

struct FacebookState {
  bool isReady = false;
};

void TellPhone(std::string_view method, std::initializer_list<std::string> texts = {}) {
  Host::Current().Call(method, {texts.begin(), texts.size()});
}

void TellFirebase(std::string_view event, const Json& values) {
  try {
    PlatformBridge::SendFirebase(event, values);
  } catch (...) {
    LogHelper::LogErrorFormat("========= {}", engine::FailureText());
    throw;
  }
}

}  // namespace

void AppsFlyer::Start(std::string_view app, std::string_view user, bool isTalkative) {
  TellPhone("startAppsFlyer", {std::string(app), std::string(user), isTalkative ? "True" : "False"});
}
void AppsFlyer::Tell(std::string_view event, const Json& values) {
  TellPhone("appsFlyerEvent", {std::string(event), values.IsNull() ? "" : values.Text()});
}

void Flurry::Start() { TellPhone("startFlurry"); }
void Flurry::Tell(std::string_view event) { TellPhone("flurryEvent", {std::string(event)}); }

void Facebook::Start(std::function<void()> ready) {
  TellPhone("startFacebook");
  MainThreadTask::AddTask([ready = std::move(ready)] {
    Lasting<FacebookState>().isReady = true;
    LogHelper::LogFormat("Init facebook complete");
    ready();
  });
}
bool Facebook::IsReady() { return Lasting<FacebookState>().isReady; }
void Facebook::TellPurchase(float dollars) {
  TellPhone("facebookPurchase", {Tools::ToString(dollars), "USD"});
}
void Facebook::LimitDataUse(bool isLimited) { TellPhone("facebookDataUse", {isLimited ? "LDU" : ""}); }

void Firebase::Tell(std::string_view event, const Json& values) {
  LogHelper::LogFormat("=======LogFirebaseEvent {}", event);
  TellFirebase(event, values);
}
void Firebase::TellError(std::string_view event, std::string_view message, const Json& values) {
  LogHelper::LogFormat("=======LogFirebaseError {}", event);
  try {
    TellFirebase(event, values.IsNull() ? Json::Object({{"error_message", message}}) : values);
  } catch (...) {
    // It stands in the log, and whoever tells of an error has enough to do with that one.
  }
}

}  // namespace game
