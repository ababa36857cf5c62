#pragma once
#include <atomic>

#include "base/Log.h"

namespace game {

// Lines for those who build the game. The start-up switches them off in a build for players.
class DebugLog {
 public:
  static bool IsOn() { return _on; }
  static void Switch(bool on) { _on = on; }

  template <class... Args>
  static void Info(fmt::format_string<Args...> form, Args&&... args) {
    if (_on) engine::Log::Info(form, std::forward<Args>(args)...);
  }
  template <class... Args>
  static void Warning(fmt::format_string<Args...> form, Args&&... args) {
    if (_on) engine::Log::Warning(form, std::forward<Args>(args)...);
  }
  template <class... Args>
  static void Error(fmt::format_string<Args...> form, Args&&... args) {
    if (_on) engine::Log::Error(form, std::forward<Args>(args)...);
  }

 private:
  static inline std::atomic<bool> _on = true;
};

}  // namespace game
