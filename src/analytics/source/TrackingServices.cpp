#include "analytics/source/TrackingServices.h"

#include <initializer_list>
#include <string>
#include <utility>

#include "app/Lasting.h"
#include "app/Tools.h"
#include "host/Host.h"
#include "tasks/MainThreadTask.h"

namespace game {

namespace {

struct FacebookState {
  bool isReady = false;
};

void TellPhone(std::string_view method, std::initializer_list<std::string> texts = {}) {
  Host::Current().Call(method, {texts.begin(), texts.size()});
}

}  // namespace

void AppsFlyer::Start(std::string_view app, std::string_view user, bool isTalkative) {
  TellPhone("startAppsFlyer", {std::string(app), std::string(user), isTalkative ? "True" : "False"});
}
void AppsFlyer::Tell(std::string_view event, const engine::Json& values) {
  TellPhone("appsFlyerEvent", {std::string(event), values.IsNull() ? "" : values.Text()});
}

void Flurry::Start() { TellPhone("startFlurry"); }
void Flurry::Tell(std::string_view event) { TellPhone("flurryEvent", {std::string(event)}); }

void Facebook::Start(std::function<void()> ready) {
  TellPhone("startFacebook");
  MainThreadTask::AddTask([ready = std::move(ready)] {
    Lasting<FacebookState>().isReady = true;
    ready();
  });
}
bool Facebook::IsReady() { return Lasting<FacebookState>().isReady; }
void Facebook::TellPurchase(float dollars) {
  TellPhone("facebookPurchase", {Tools::ToString(dollars), "USD"});
}
void Facebook::LimitDataUse(bool isLimited) { TellPhone("facebookDataUse", {isLimited ? "LDU" : ""}); }

}  // namespace game
