/*
 * Listens to the log for exceptions and sends each one to Firebase and to the game's own reports.
 * The listener only queues the work, and Report runs later as a main thread task.
 */
#include "services/phone/ExceptionMonitor.h"

#include <algorithm>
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
// Anything but 0 means that Watch is active, so a second call adds no second listener; the reset
// makes it possible to watch again.
int listener = 0;
}

void ExceptionMonitor::Watch() {
  if (listener) return;
  if (PlatformBridge::isDebug()) Log::ShowFrom(LogKind::Info);
  listener = Log::Listen([](LogKind kind, std::string_view line) {
    // The line is copied into the task because the view may be gone when the task runs.
    if (kind == LogKind::Exception) MainThreadTask::AddTask([line = std::string(line)] { Report(line); });
  });
  Resets::Add([] {
    Log::Unlisten(listener);
    listener = 0;
  });
}

// What failed stands on the first line, where on the others.
void ExceptionMonitor::Report(std::string_view failure) {
  // "Boom\nat A" splits into "Boom" and "at A"; without a line break the second part is empty.
  size_t end = std::min(failure.find('\n'), failure.size());
  std::string_view what = failure.substr(0, end), where = failure.substr(std::min(end + 1, failure.size()));
  PlatformBridge::SendFirebase("UncachedUnityException",
                               Json::Object({{"logString", what}, {"stackTrace", where}}));
  Reports::Get().Event("Exception", Json::Object({{"Condition", what}, {"stackTrace", where}}));
}

}  // namespace game
