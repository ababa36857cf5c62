#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "adevents/Settings.h"
#include "adevents/upload/HttpSender.h"

namespace adevents {

// What each event says about the phone and this copy of the game. Asked once, on the main thread; events that
// are built before say nothing about it.
struct DeviceFacts {
  std::string gaid;  // the advertising id; it may come later than the rest
  std::string appVersionName, appBundle, productName;
  int32_t appVersionCode = -1;
  std::string country, countrySource, language;
  std::string deviceModel, buildModel, buildId, deviceType, deviceBrand, osVersion;
  std::string carrierId, userAgent;
  std::string globalIP;
};

class DeviceUtils {
 public:
  static constexpr std::string_view platform = "Android", sdkVersion = "1.2.3";

  DeviceUtils(const Settings& settings, HttpSender& http) : _settings(settings), _http(http) {}
  void PrepareFields();  // returns at once
  DeviceFacts Facts() const { return _facts->Get(); }
  // As the phone's browser would ask.
  void RequestAsBrowser(engine::HttpRequest request, HttpSender::Answered answered) const;
  void RefreshGlobalIP(std::function<void()> done = {});

  static int32_t Timezone();  // seconds east of universal time, without summer time
  static DeviceFacts Judge(const Phone::Facts& told);
  static std::string UserAgent(std::string_view osVersion, std::string_view model, std::string_view buildId);

 private:
  void Load();
  const Settings& _settings;
  HttpSender& _http;
  const std::shared_ptr<Shared<DeviceFacts>> _facts = std::make_shared<Shared<DeviceFacts>>();
};

}  // namespace adevents
