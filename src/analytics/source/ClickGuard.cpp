#include "analytics/source/ClickGuard.h"

#include <fmt/format.h>

#include "app/Tools.h"
#include "base/DateTime.h"
#include "base/Json.h"
#include "device/Http.h"
#include "host/PlatformBridge.h"
#include "state/LogHelper.h"
#include "state/neighbours/HostFacts.h"
#include "state/neighbours/Reports.h"
#include "state/player/AdPlan.h"

namespace game {

using engine::Json;

namespace {

bool IsOn() { return PlatformBridge::getConfigBoolean("Application.AdConfig.IVT.Switch", false); }

}  // namespace

ClickGuard::ClickGuard()
    : _headers{{"Content-Type", "application/json"},
               {"group", PlatformBridge::getConfigString("Application.AdConfig.IVT.Group", "")}},
      _seconds(PlatformBridge::getConfigInt("Application.AdConfig.IVT.Interval", 300)),
      _mostClicks(PlatformBridge::getConfigInt("Application.AdConfig.IVT.Threshold", 10)) {}

void ClickGuard::AdClicked() {
  ++_clicks;
  LogHelper::LogFormat("IVT: 开始UpdateIvtStatus()");
  if (HostFacts::Get().LooksLikeFakeClicks()) return LogHelper::LogFormat("IVT: 已经标记为 bad user");
  int64_t now = engine::DateTime::Now().Stamp();
  if (_since == 0) {
    _since = now;
    return LogHelper::LogFormat("IVT： 首次进入，设置reset时间戳");
  }
  int64_t passed = now - _since, window = int64_t{_seconds} * 1000;
  if (passed < window && _clicks > _mostClicks) {
    LogHelper::LogFormat("IVT: 规定时间内超过限定次数，标记为 bad user");
    Mark();
    _clicks = 0;
  } else if (passed > window) {  // this click still belonged to the old one
    LogHelper::LogFormat("IVT: 重置时间戳");
    _since = now;
    _clicks = 0;
  }
  LogHelper::LogFormat("IVT: 正常通过。click count={}", _clicks);
}

void ClickGuard::Mark() {
  if (!IsOn()) return;
  Ask("/f/user_ban", "Mark As Bad User", [](const std::string&) {});
  HostFacts::Get().MarkFakeClicks(1);
  Reports::Get().Event("mark_as_bad_user");
  AdPlan::Load();
}

// An answer without a status takes the mark away.
void ClickGuard::AskService() {
  Ask("/f/user_status", "Query User", [](const std::string& text) {
    Json answer;
    Json::TryParse(text, answer);
    HostFacts::Get().MarkFakeClicks(Tools::ParseInt(answer["user_status"].Plain()));
    if (HostFacts::Get().LooksLikeFakeClicks()) AdPlan::Load();
  });
}

void ClickGuard::Ask(std::string_view path, std::string_view step,
                     void (*answered)(const std::string&)) const {
  std::string server = PlatformBridge::getConfigString("Application.AdConfig.IVT.Server", "");
  if (server.empty()) return LogHelper::LogFormat("IVT: there is no service to ask {}", path);
  std::string player = engine::HttpRequest::Form(
      {{"bundle", PlatformBridge::GetAppBundleID()}, {"uuid", PlatformBridge::getDeviceId()}});
  HttpManager::Instance().GetRequest(
      {.url = fmt::format("{}{}?{}", server, path, player),
       .headers = _headers,
       .sucCallback =
           [=](const std::string& text) {
             LogHelper::LogFormat("IVT {} Success: {}", step, text);
             answered(text);
           },
       .failCallBack =
           [=](const std::string& text) { LogHelper::LogFormat("IVT {} Fail: {}", step, text); }});
}

}  // namespace game
