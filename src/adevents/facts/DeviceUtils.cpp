/*
 * Collects what events say about the phone and keeps it in one locked record. PrepareFields queues
 * Load on the main thread; Load turns the phone's answers into facts, stores them at once, and
 * lets the advertising id and the internet address follow when their answers arrive. Until Load
 * has run, the user agent in the record is empty, and RequestAsBrowser sends it like that.
 */
#include "adevents/facts/DeviceUtils.h"

#include <fmt/format.h>

#include <cmath>
#include <ctime>
#include <utility>

#include "tasks/MainThreadTask.h"

namespace adevents {

namespace {

std::string Upper(std::string text) {
  for (char& c : text)
    if (c >= 'a' && c <= 'z') c = static_cast<char>(c - 32);
  return text;
}

// The browser that came with each version of the system, the longer versions first.
constexpr std::pair<std::string_view, std::string_view> browsers[] = {
    {"13", "Chrome/108.0.5359.128"}, {"12", "Chrome 104.0.5112.79"}, {"11", "Chrome/88.0.4324.93"},
    {"10", "Chrome/87.0.4280.101"},  {"9", "Chrome/83.0.4103.106"},  {"8.1", "Chrome/78.0.3904.62"},
    {"8", "Chrome/77.0.3865.120"},   {"7.1", "Chrome/76.0.3809.89"}, {"7", "Chrome/74.0.3729.186"},
    {"", "Chrome/57.0.2987.108"}};

}  // namespace

void DeviceUtils::PrepareFields() {
  game::MainThreadTask::AddTask([this] { Load(); });
}

void DeviceUtils::Load() {
  std::shared_ptr<Phone> phone = _settings.phone.Get();
  DeviceFacts facts = Judge(phone->Tell());
  Phone::Id id = phone->AdvertisingId();
  // A failed start counts as an answer too: its value is taken as it is and the phone isn't asked
  // again here. The other errors lead to the later question below.
  bool hasAnswered = id.error == Phone::IdError::None || id.error == Phone::IdError::FailedStart;
  if (hasAnswered) facts.gaid = id.value;
  // Set replaces the whole record, so an address learned earlier has to be carried over.
  facts.globalIP = Facts().globalIP;
  _facts->Set(std::move(facts));
  if (!hasAnswered) {
    // Holds the record itself rather than `this`, so a late answer has somewhere to go even when
    // this object is gone.
    phone->AskAdvertisingId([facts = _facts](const Phone::Id& id) {
      if (id.error == Phone::IdError::None) facts->Change([&](DeviceFacts& known) { known.gaid = id.value; });
    });
  }
  RefreshGlobalIP();
}

DeviceFacts DeviceUtils::Judge(const Phone::Facts& told) {
  constexpr float padInches = 7;
  // The diagonal in inches: 1080 by 2400 dots at 400 to the inch give about 6.6, a Phone. When
  // nothing was told, 0 / 0 is no number, fails the comparison and gives Phone as well.
  float inches = std::hypot(told.screenWidth, told.screenHeight) / told.dotsPerInch;
  bool hasSim = !told.simCountry.empty();
  return {.appVersionName = told.appVersionName,
          .appBundle = told.appBundle,
          .productName = told.productName,
          .appVersionCode = told.appVersionCode,
          .country = Upper(hasSim ? told.simCountry : told.localeCountry),
          .countrySource = hasSim ? "sim" : "setting",
          .language = told.language,
          .deviceModel = told.deviceModel,
          .buildModel = told.buildModel,
          .buildId = told.buildId,
          .deviceType = inches >= padInches ? "Pad" : "Phone",
          .deviceBrand = told.brand,
          .osVersion = told.osVersion,
          .carrierId = told.networkOperator.empty() ? told.simOperator : told.networkOperator,
          .userAgent = UserAgent(told.osVersion, told.buildModel, told.buildId)};
}

std::string DeviceUtils::UserAgent(std::string_view osVersion, std::string_view model,
                                   std::string_view buildId) {
  if (osVersion.empty()) osVersion = "10";
  // "8.1.0" meets "8.1" before "8"; "6.0" runs through to the last entry, whose empty text fits
  // any version and so ends the loop.
  auto browser = std::begin(browsers);
  while (!osVersion.starts_with(browser->first)) ++browser;
  return fmt::format(
      "Mozilla/5.0 (Linux; Android {}; {} Build/{} ) AppleWebKit/537.36 (KHTML, like Gecko) Version/4.0 "
      "CD/{} {} "
      "Mobile Safari/537.36",
      osVersion, model, buildId, sdkVersion, browser->second);
}

void DeviceUtils::RequestAsBrowser(engine::HttpRequest request, HttpSender::Answered answered) const {
  request.headers.emplace_back("User-Agent", Facts().userAgent);
  _http.Request(std::move(request), std::move(answered));
}

void DeviceUtils::RefreshGlobalIP(std::function<void()> done) {
  std::string service = _settings.configuration.Get().ownAddressService;
  if (service.empty()) {
    if (done) done();
    return;
  }
  _http.Request({.address = service}, [facts = _facts, done](const HttpSender::Answer& answer) {
    if (answer.status == 200) facts->Change([&](DeviceFacts& known) { known.globalIP = answer.text; });
    if (done) done();
  });
}

int32_t DeviceUtils::Timezone() {
  tzset();
  // The C library counts seconds west of universal time, so one hour east is -3600 there and 3600
  // here.
  return static_cast<int32_t>(-::timezone);
}

}  // namespace adevents
