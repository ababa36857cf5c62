#pragma once
#include <exception>

#include "base/Log.h"

namespace OVF {

// How the framework's storage and configuration speak to the log. Everything below a warning is information.
class OVFLog {
 public:
  template <class... Args>
  static void Assert(bool test, fmt::format_string<Args...> message, Args&&... args) {
    if (!test) engine::Log::Error(message, std::forward<Args>(args)...);
  }
  template <class... Args>
  static void Fatal(fmt::format_string<Args...> message, Args&&... args) {
    engine::Log::Error(message, std::forward<Args>(args)...);
  }
  template <class... Args>
  static void Error(fmt::format_string<Args...> message, Args&&... args) {
    engine::Log::Error(message, std::forward<Args>(args)...);
  }
  // A failure, and what it kept from being done.
  template <class... Args>
  static void Error(const std::exception& failure, fmt::format_string<Args...> message, Args&&... args) {
    engine::Log::Error("{}: {}", fmt::format(message, std::forward<Args>(args)...), failure.what());
  }
  template <class... Args>
  static void Fatal(const std::exception& failure, fmt::format_string<Args...> message, Args&&... args) {
    Error(failure, message, std::forward<Args>(args)...);
  }
  template <class... Args>
  static void Warn(fmt::format_string<Args...> message, Args&&... args) {
    engine::Log::Warning(message, std::forward<Args>(args)...);
  }
  template <class... Args>
  static void Info(fmt::format_string<Args...> message, Args&&... args) {
    engine::Log::Info(message, std::forward<Args>(args)...);
  }
  template <class... Args>
  static void Debug(fmt::format_string<Args...> message, Args&&... args) {
    engine::Log::Info(message, std::forward<Args>(args)...);
  }
  template <class... Args>
  static void Trace(fmt::format_string<Args...> message, Args&&... args) {
    engine::Log::Info(message, std::forward<Args>(args)...);
  }
  static void Report(std::string_view tag, std::string_view key, std::string_view value) {
    Trace("{}:{}={}", tag, key, value);
  }
  // The tag is for those who read the code.
  template <class... Args>
  static void ReportFormat(std::string_view /*tag*/, fmt::format_string<Args...> message, Args&&... args) {
    Trace(message, std::forward<Args>(args)...);
  }
};

}  // namespace OVF
