#pragma once
#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <string>
#include <string_view>

#include "adevents/AdInfo.h"
#include "adevents/Phone.h"

namespace adevents {

// A value that the main thread changes while others read it.
template <class T>
class Shared {
 public:
  Shared() = default;
  explicit Shared(T value) : _value(std::move(value)) {}
  T Get() const {
    std::lock_guard guard(_lock);
    return _value;
  }
  void Set(T value) {
    std::lock_guard guard(_lock);
    _value = std::move(value);
  }
  void Change(const std::function<void(T&)>& change) {
    std::lock_guard guard(_lock);
    change(_value);
  }

 private:
  mutable std::mutex _lock;
  T _value{};
};

// What the app tells about itself and where its events go.
struct Configuration {
  std::string server, testServer;  // "https://events.example.org"; without one nothing is sent or kept
  std::string ownAddressService;   // answers with the caller's internet address; may be empty
  std::string appInstanceId, appId;
  std::string databaseName = "adeventinfos";
  std::string verveAppName, mintegralAppId;
  std::map<std::string, std::string> amazonSlotIds = {};  // by ad unit

  // Throws when the ad unit has one already.
  Configuration& AddAmazonSlotId(const std::string& adUnit, const std::string& slotId) {
    if (!amazonSlotIds.emplace(adUnit, slotId).second)
      throw std::invalid_argument(adUnit + " has a slot already");
    return *this;
  }
  std::string AmazonSlotId(const std::string& adUnit) const {
    auto found = amazonSlotIds.find(adUnit);
    return found == amazonSlotIds.end() ? "" : found->second;
  }
};

enum class LogLevel { Debug = 1, Info, Warn, Error };

// The library's lines in the game's log.
class EventLog {
 public:
  void D(std::string_view message) const { Write(LogLevel::Debug, "Debug", message); }
  void I(std::string_view message) const { Write(LogLevel::Info, "Info", message); }
  void W(std::string_view message) const { Write(LogLevel::Warn, "Warn", message); }
  void E(std::string_view message) const { Write(LogLevel::Error, "Error", message); }

  void SetLevel(LogLevel level) { _level = level, _isChosen = true; }
  void SuggestLevel(LogLevel level) {  // holds only when nobody has said anything before
    if (!_isChosen.exchange(true)) _level = level;
  }
  LogLevel Level() const { return _level; }

 private:
  void Write(LogLevel level, std::string_view name, std::string_view message) const;
  std::atomic<LogLevel> _level = LogLevel::Warn;
  std::atomic<bool> _isChosen = false;
};

// Everything that the app decides. It may change while the library works, from the next event on.
struct Settings {
  using AdText = std::function<std::string(const AdInfo&)>;

  Shared<Configuration> configuration;
  Shared<std::shared_ptr<Phone>> phone{std::make_shared<Phone>()};
  Shared<AdText> adId;        // by this an ad is known again; without it by its unit, network and price
  Shared<AdText> callBackId;  // goes out with the events, when there is any
  std::atomic<bool> isManual = false, isTest = false;
  EventLog log;

  static std::string TextOf(const Shared<AdText>& reader, const AdInfo& ad) {
    AdText read = reader.Get();
    return read ? read(ad) : "";
  }
};

// Whoever reports a step without its time means now.
int64_t TimeOrNow(int64_t time);

}  // namespace adevents
