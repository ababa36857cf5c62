#pragma once
#include <fmt/ranges.h>

#include <atomic>
#include <concepts>
#include <exception>
#include <memory>
#include <string>
#include <string_view>

#include "utility/log/LogOutputs.h"

namespace game::Utility {

// The voice of one part of the libraries, such as the network. It never fails its caller, and says nothing
// below the level that holds for all of them.
class Logger {
 public:
  explicit Logger(std::string_view channel) : Logger(channel, _defaultOutput) {}
  Logger(std::string_view channel, std::shared_ptr<ILogOutput> output)
      : _channel(channel), _logOutput(std::move(output)) {}

  static inline std::atomic<LogLevel> Level = LogLevel::Log;
  static const Logger& GlobalLogger();
  static const Logger& NativeLog();  // speaks to the phone's own log
  // For loggers made from now on.
  static void SetLogger(std::shared_ptr<ILogOutput> output) { _defaultOutput = std::move(output); }

  void Log(std::string_view text) const { Write(LogLevel::Log, text); }
  // Anything that can be written as a text, or a list of such things.
  template <class T>
  requires(!std::convertible_to<T, std::string_view>) void Log(const T& item) const {
    if (Level <= LogLevel::Log) Log(fmt::format("{}", item));
  }
  void Warning(std::string_view text) const { Write(LogLevel::Warning, text); }
  void Error(std::string_view text) const { Write(LogLevel::Error, text); }
  void LogException(std::string_view text) const { Write(LogLevel::Exception, text); }
  void LogException(const std::exception& exception) const { LogException(exception.what()); }

  template <class... Args>
  void LogFormat(fmt::format_string<Args...> format, Args&&... args) const {
    if (Level <= LogLevel::Log) Log(fmt::format(format, std::forward<Args>(args)...));
  }
  template <class... Args>
  void WarningFormat(fmt::format_string<Args...> format, Args&&... args) const {
    if (Level <= LogLevel::Warning) Warning(fmt::format(format, std::forward<Args>(args)...));
  }
  template <class... Args>
  void ErrorFormat(fmt::format_string<Args...> format, Args&&... args) const {
    if (Level <= LogLevel::Error) Error(fmt::format(format, std::forward<Args>(args)...));
  }
  template <class... Args>
  void LogExceptionFormat(fmt::format_string<Args...> format, Args&&... args) const {
    if (Level <= LogLevel::Exception) LogException(fmt::format(format, std::forward<Args>(args)...));
  }

 private:
  void Write(LogLevel level, std::string_view text) const;
  static std::shared_ptr<ILogOutput> _defaultOutput;
  std::string _channel;
  std::shared_ptr<ILogOutput> _logOutput;
};

}  // namespace game::Utility
