#pragma once
#include <fmt/format.h>

#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogKind { Info, Warning, Error, Exception };  // the last: something failed and nobody caught it

// The one place where every line of the game's log passes. Listeners (the puppet, the exception reporter) may
// watch; a listener that logs itself is not called again for its own lines. May be called from any thread.
class Log {
 public:
  using Listener = std::function<void(LogKind, std::string_view)>;

  template <class... Args>
  static void Info(fmt::format_string<Args...> form, Args&&... args) {
    Write(LogKind::Info, fmt::format(form, std::forward<Args>(args)...));
  }
  template <class... Args>
  static void Warning(fmt::format_string<Args...> form, Args&&... args) {
    Write(LogKind::Warning, fmt::format(form, std::forward<Args>(args)...));
  }
  template <class... Args>
  static void Error(fmt::format_string<Args...> form, Args&&... args) {
    Write(LogKind::Error, fmt::format(form, std::forward<Args>(args)...));
  }
  template <class... Args>
  static void Exception(fmt::format_string<Args...> form, Args&&... args) {
    Write(LogKind::Exception, fmt::format(form, std::forward<Args>(args)...));
  }
  static void Write(LogKind kind, std::string_view line);

  // Lines go to standard error from this kind on (Warning unless told otherwise).
  static void ShowFrom(LogKind kind);
  static int Listen(Listener listener);
  static void Unlisten(int id);
};

}  // namespace engine
