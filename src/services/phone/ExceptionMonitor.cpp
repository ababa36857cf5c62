#include "services/phone/ExceptionMonitor.h"

#include <string>

#include "app/Resets.h"
#include "base/Json.h"
#include "base/Log.h"
#include "host/PlatformBridge.h"
#include "state/neighbours/Reports.h"
#include "tasks/MainThreadTask.h"

namespace game {

using engine::Json;
using engine::Log;
using engine::LogKind;

namespace {
int listener = 0;
}

void ExceptionMonitor::Watch() {
  if (listener) return;
  if (PlatformBridge::isDebug()) Log::ShowFrom(LogKind::Info);
  listener = Log::Listen([](LogKind kind, std::string_view line) {
    if (kind == LogKind::Exception) MainThreadTask::AddTask([line = std::string(line)] { Report(line); });
  });
  Resets::Add([] {
    Log::Unlisten(listener);
    listener = 0;
  });
}

void ExceptionMonitor::Report(std::string_view failure) {
  PlatformBridge::SendFirebase("UncachedUnityException",
                               Json::Object({{"logString", failure}, {"stackTrace", ""}}));
  Reports::Get().Event("Exception", Json::Object({{"Condition", failure}, {"stackTrace", ""}}));
}

}  // namespace game
