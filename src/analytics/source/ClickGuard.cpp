#include "analytics/source/ClickGuard.h"

#include <fmt/format.h>

#include <utility>

#include "app/Tools.h"
#include "base/DateTime.h"
#include "base/Json.h"
#include "device/Http.h"
#include "host/PlatformBridge.h"
#include "network/HttpManager.h"
#include "state/LogHelper.h"
#include "state/neighbours/HostFacts.h"
#include "state/neighbours/Reports.h"
#include "state/player/AdPlan.h"

namespace game {

using engine::Json;

namespace {

bool IsOn() { return PlatformBridge::getConfigBoolean("Application.AdConfig.IVT.Switch", false); }

void NoteFailure(const std::string& text) { LogHelper::LogFormat("IVT Query User Fail: {}", text); }

}  // namespace

ClickGuard::ClickGuard()
    : _seconds(PlatformBridge::getConfigInt("Application.AdConfig.IVT.Interval", 300)),
      _mostClicks(PlatformBridge::getConfigInt("Application.AdConfig.IVT.Threshold", 10)) {}

void ClickGuard::AdClicked() {
  ++_clicks;
  if (HostFacts::Get().LooksLikeFakeClicks()) return;
  int64_t now = engine::DateTime::Now().Stamp();
  if (_since == 0) {
    _since = now;
    return;
  }
  int64_t passed = now - _since, window = int64_t{_seconds} * 1000;
  if (passed < window && _clicks > _mostClicks) {
    Mark();
    _clicks = 0;
  } else if (passed > window) {  // this click still belonged to the old one
    _since = now;
    _clicks = 0;
  }
  LogHelper::LogFormat("IVT: 正常通过。click count={}", _clicks);
}

void ClickGuard::Mark() {
  if (!IsOn()) return;
  LogHelper::LogFormat("IVT: 规定时间内超过限定次数，标记为 bad user");
  Ask("/f/user_ban", [](const std::string&) {});
  HostFacts::Get().MarkFakeClicks(1);
  Reports::Get().Event("mark_as_bad_user");
  AdPlan::Load();
}

// An answer without a status takes the mark away.
void ClickGuard::AskService() {
  Ask("/f/user_status", [](const std::string& text) {
    Json answer;
    Json::TryParse(text, answer);
    HostFacts::Get().MarkFakeClicks(Tools::ParseInt(answer["user_status"].Plain()));
    if (HostFacts::Get().LooksLikeFakeClicks()) AdPlan::Load();
  });
}

void ClickGuard::Ask(const char* path, void (*answered)(const std::string&)) {
  std::string server = PlatformBridge::getConfigString("Application.AdConfig.IVT.Server", "");
  if (server.empty()) return LogHelper::LogFormat("IVT: there is no service to ask {}", path);
  std::string player = engine::HttpRequest::Form(
      {{"bundle", PlatformBridge::GetAppBundleID()}, {"uuid", PlatformBridge::getDeviceId()}});
  HttpManager::Instance().GetRequest(
      {.url = fmt::format("{}{}?{}", server, path, player),
       .headers = {{"Content-Type", "application/json"},
                   {"group", PlatformBridge::getConfigString("Application.AdConfig.IVT.Group", "")}},
       .sucCallback = answered,
       .failCallBack = &NoteFailure});
}

}  // namespace game
