#pragma once
#include <atomic>
#include <string_view>

namespace game::Utility {

enum class LogLevel { Log, Warning, Error, Exception, None };

// Where lines go. May be called from any thread.
class ILogOutput {
 public:
  virtual ~ILogOutput() = default;
  virtual void Write(LogLevel level, std::string_view channel, std::string_view message) = 0;
};

// The game's log: "Net-up".
class EngineLogOutput : public ILogOutput {
 public:
  void Write(LogLevel level, std::string_view channel, std::string_view message) override;
};

// The log that a phone keeps for all its apps. Each line has a tag, and a method says how bad it is: "d", "w"
// or "e".
class PhoneLog {
 public:
  virtual ~PhoneLog() = default;
  virtual void Call(std::string_view method, std::string_view tag, std::string_view text) = 0;
};

class AndroidNativeLog : public ILogOutput {
 public:
  static inline std::atomic<PhoneLog*> Phone = nullptr;  // chosen at start-up; without one nothing is written
  void Write(LogLevel level, std::string_view channel, std::string_view message) override;
};

// These phones show the game's own log.
class IosNativeLog : public ILogOutput {
 public:
  void Write(LogLevel, std::string_view, std::string_view) override {}
};

}  // namespace game::Utility
