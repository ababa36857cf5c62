#include "base/Log.h"

#include <cstdio>
#include <map>
#include <mutex>

namespace engine {

namespace {
std::mutex lock;
std::map<int, Log::Listener> listeners;
int nextListener = 1;
LogKind shownFrom = LogKind::Warning;
// Aligned like what comes next in the program. Linked by mold 1.10 the protected part would else begin a few
// bytes too early, now and then in a page that isn't there, and the game wouldn't start.
alignas(8) thread_local bool listening = false;
}  // namespace

void Log::Write(LogKind kind, std::string_view line) {
  std::map<int, Listener> called;
  {
    std::lock_guard guard(lock);
    if (kind >= shownFrom) {
      std::string shown = std::string(line) + '\n';
      std::fwrite(shown.data(), 1, shown.size(), stderr);  // a full disk is no reason to fail
    }
    if (listening) return;
    called = listeners;
  }
  listening = true;
  for (auto& [id, listener] : called) listener(kind, line);
  listening = false;
}

void Log::ShowFrom(LogKind kind) {
  std::lock_guard guard(lock);
  shownFrom = kind;
}

int Log::Listen(Listener listener) {
  std::lock_guard guard(lock);
  listeners[nextListener] = std::move(listener);
  return nextListener++;
}

void Log::Unlisten(int id) {
  std::lock_guard guard(lock);
  listeners.erase(id);
}

}  // namespace engine
