#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace adevents {

// What only the phone can tell. Whatever it can't stays as it is here. Asked on the main thread, but for
// `Origin`.
class Phone {
 public:
  struct Facts {
    std::string appVersionName, appBundle, productName;
    int32_t appVersionCode = -1;
    std::string simCountry, localeCountry, language;
    std::string deviceModel, buildModel, buildId, brand, osVersion;
    std::string simOperator, networkOperator;
    float screenWidth = 0, screenHeight = 0, dotsPerInch = 0;
  };
  enum class IdError { None, NotReady, NotFound, FailedStart, NoAttribution };
  struct Id {
    std::string value;
    std::string kind = "";  // of a customer's id: "GAID", "UUID"
    IdError error = IdError::None;
  };
  // The advertisement through which the player came.
  struct InstallOrigin {
    std::string channel, media, campaign, adset, creative, account;
    int64_t installTime = 0;
  };

  virtual ~Phone() = default;
  virtual Facts Tell() { return {}; }
  virtual Id AdvertisingId() { return {}; }
  virtual void AskAdvertisingId(std::function<void(const Id&)> /*answered*/) {}  // the answer comes later
  virtual Id CustomerId() { return {.error = IdError::NotReady}; }
  virtual std::string AppsFlyerId() { return ""; }
  virtual InstallOrigin Origin() { return {}; }  // asked for each event, on the library's thread
};

}  // namespace adevents
