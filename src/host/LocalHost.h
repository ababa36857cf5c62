#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Json.h"
#include "base/Task.h"
#include "host/Host.h"
#include "host/PhoneMemory.h"

namespace game {

// A phone of our own, for the desktop and for tests. It answers from a settings file:
//
//   {"topics": {"topic-8z7v3r9sr": {"inform_strategy": true}},     remote configuration, by topic and key
//    "config": {"Application.GED.Enable": true},                   configuration of the app, by path
//    "answers": {"getCountry": "DE", "isDebug": true}}             any other call, by its name
//
// What is missing there has a sensible answer. Everything that the outside world would have seen stands in
// the log of calls.
class LocalHost : public Host {
 public:
  explicit LocalHost(engine::Json settings = {});
  // A damaged file is answered by one log line and no settings at all.
  static LocalHost FromFile(const std::filesystem::path& file);
  // The file may be edited while the game runs: what has changed since holds from the player's return on.
  void ReadWhatWasChanged();

  std::string Call(std::string_view method, std::span<const std::string> arguments) override;

  // From now on it also speaks to the game: that the configuration has arrived, that the player is back.
  void Begin();

  // Changes one answer while the game runs: "topic-8z7v3r9sr/inform_strategy", "Application.GED.Enable" or
  // the name of a call. The value is JSON, or a bare text.
  void Set(std::string_view key, std::string_view value);

  // Every call that told something, oldest first.
  struct Told {
    int64_t millis;  // since 1970, universal time
    std::string method;
    std::vector<std::string> arguments;
    std::string Line() const;
  };
  const std::vector<Told>& Log() const { return _log; }
  void ClearLog() { _log.clear(); }
  // Somebody who shows what the phone would show: toasts, links, the end of the game.
  void Listen(std::function<void(const Told&)> listener) { _listener = std::move(listener); }

  // The player holds the app's icon and chooses an action; or taps a notification, here by its number.
  void ChooseShortcut(std::string_view action) { _answers.Set(shortcutCall, action); }
  void OpenNotification(int id);
  PhoneMemory& Memory() { return _memory; }

 private:
  static constexpr std::string_view shortcutCall = "getShortCutAction";
  static constexpr std::string_view openingCall = "getOpeningNotification";
  engine::Json _topics, _config, _answers;
  std::filesystem::path _file;
  engine::Json _written;  // what stood there when it was last read
  PhoneMemory _memory;
  std::vector<Told> _log;
  std::function<void(const Told&)> _listener;
  bool _hasBegun = false;
  std::map<int, int> _rings;  // the notifications that come while the game runs, and who waits for them
  std::unique_ptr<engine::Tasks> _tasks = std::make_unique<engine::Tasks>();

  std::string Ask(std::string_view method) { return Call(method, {}); }
  engine::Json NativeData();
  std::string ConfigOf(const std::string& path) const;
  void Tell(std::string_view method, std::span<const std::string> arguments);
  bool IsConsentMissing();
  engine::Task<> FetchConfiguration();
  engine::Task<> Ring(int id, engine::DateTime time);
  int ScheduleNotification(const engine::Json& notification);
  void CancelNotification(int id);
};

}  // namespace game
