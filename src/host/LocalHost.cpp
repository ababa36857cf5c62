#include "host/LocalHost.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <cstdlib>
#include <set>
#include <utility>

#include "app/Tools.h"
#include "assets/Files.h"
#include "base/Clock.h"
#include "base/DateTime.h"
#include "base/Log.h"
#include "host/HostMessages.h"
#include "host/SystemTongue.h"
#include "scene/World.h"

namespace game {

using engine::DateTime;
using engine::Json;

namespace {

// What a phone answers unless the settings say otherwise.
const std::map<std::string_view, Json, std::less<>> answers{
    {"getCustomerUserIdAndType", ""},
    {"getNewCustomerUserIdAndType", ""},
    {"isShouldUseRdcId", false},
    {"getConsentString", "11111111111"},
    {"getGDPRStatusForUnity", "2"},
    {"getAppBundleID", "tideline"},
    {"getPackageName", "tideline"},
    {"getAppVersionName", "1.0.0"},
    {"getAppVersionCode", 100},
    {"getOsVersion", "14"},
    {"getSDKInt", "34"},
    {"getSystemApiLevel", "34"},
    {"getCountrySource", "settings"},
    {"getDeviceBrand", "desktop"},
    {"getDeviceModel", "pc"},
    {"getNetworkType", "wifi"},
    {"networkStatus", "wifi"},
    {"getNetworkStatus", "wifi"},
    {"getIp", "127.0.0.1"},
    {"getDisplayModeWidthAndHeight", "1080x1920"},
    {"getNavigationBarHeight", 0},
    {"getBannerHeight", 0},
    {"isDebug", false},
    {"isAirPlaneModeOn", false},
    {"isWifiEnabled", true},
    {"isWifConnected", true},
    {"checkNotifyPermission", true},
    {"isGooglePlayBind", false},
    {"hasNotch", false},
    {"getShortCutAction", ""},
    {"getInstallSource", R"({"af_status":"Organic"})"},
    {"getOpeningNotification", ""},
};

// Calls that only tell something.
const std::set<std::string_view> tellings{"logVantorEvent",
                                          "logVantorTopicEvent",
                                          "setCustomUserProperty",
                                          "setCustomUserPropertyImmediately",
                                          "setCustomUserPropertyDouble",
                                          "setCustomUserPropertyDoubleImmediately",
                                          "setCustomUserPropertyBoolean",
                                          "setCustomUserPropertyBooleanImmediately",
                                          "setCustomUserPropertyLevel",
                                          "setCustomUserPropertyLevelImmediately",
                                          "setMiniGameSwitch",
                                          "setDailyChallengeSwitch",
                                          "setCustomerUserIdToVT",
                                          "logFirebaseEvent",
                                          "sendFirebaseRevenue",
                                          "logFirebaseAnalyticsEvent",
                                          "onAppsFlyerCallback",
                                          "initiateFireBaseAppInstanceId",
                                          "stopNotification",
                                          "doVibrator",
                                          "vibratorStart",
                                          "vibratorStop",
                                          "hapticFeedback",
                                          "isBGMMuted",
                                          "updateLeaderBoardData",
                                          "showLeaderboard",
                                          "loginGooglePlay",
                                          "shareOverFacebook",
                                          "onFinish",
                                          "jumpToSystemWifiSettingPage",
                                          "setGDPRGranted",
                                          "showToast",
                                          "gotoMarket",
                                          "requestReview",
                                          "launchReview",
                                          "openLink",
                                          "quitApplication",
                                          "loadBannerAd",
                                          "loadSplashAd",
                                          "showSplashAd",
                                          "onJSInited",
                                          "registerNotificationChannel",
                                          "scheduleNotification",
                                          "cancelNotification",
                                          "cancelAllNotifications",
                                          "startAppsFlyer",
                                          "appsFlyerEvent",
                                          "startFlurry",
                                          "flurryEvent",
                                          "startFacebook",
                                          "facebookPurchase",
                                          "facebookDataUse",
                                          "report"};

Json FromText(std::string_view text) {
  Json value;
  return Json::TryParse(text, value) ? value : Json(text);
}

constexpr std::string_view gate = "PlatformBridge";  // who hears the phone

// The player comes back to the game, and may have edited the settings meanwhile.
class Returns : public engine::Component {
 public:
  LocalHost* phone = nullptr;
  void Resumed() override {
    phone->ReadWhatWasChanged();
    HostMessages::Send(gate, "OnActivityStart", fmt::to_string(engine::Clock::UtcMillis()));
  }
};

Json ReadSettings(const std::filesystem::path& file) {
  auto text = engine::Files::ReadFile(file);
  Json settings;
  if (!text || text->empty() || (Json::TryParse(*text, settings) && settings.IsObject())) return settings;
  engine::Log::Warning("{}: not a JSON object, the game runs without settings", file.string());
  return {};
}

}  // namespace

std::string LocalHost::Told::Line() const {
  return fmt::format("{} {}({})", DateTime::FromUnixMillis(millis).ToString("HH:mm:ss.fff"), method,
                     fmt::join(arguments, ", "));
}

LocalHost::LocalHost(Json settings)
    : _topics(settings["topics"]), _config(settings["config"]), _answers(settings["answers"]) {}

LocalHost LocalHost::FromFile(const std::filesystem::path& file) {
  if (!std::filesystem::exists(file))
    engine::Log::Warning("{}: expected the phone's settings, the game runs without", file.string());
  Json settings = ReadSettings(file);
  LocalHost phone(settings);
  phone._file = file;
  phone._written = std::move(settings);
  return phone;
}

void LocalHost::ReadWhatWasChanged() {
  if (_file.empty()) return;
  Json settings = ReadSettings(_file);
  auto take = [&](std::string_view part, Json& into, auto changed) {
    for (auto& [key, value] : settings[part].All()) {
      if (value == _written[part][key]) continue;
      into.Set(key, value);
      changed(key);
    }
  };
  auto nobodyAsks = [](std::string_view) {};
  take("topics", _topics,
       [](std::string_view id) { HostMessages::Send(gate, "VtTopicRemoteConfigFetched", id); });
  take("config", _config, nobodyAsks);
  take("answers", _answers, nobodyAsks);
  _written = std::move(settings);
}

void LocalHost::Set(std::string_view key, std::string_view value) {
  auto slash = key.find('/');
  if (slash != key.npos) {
    Json topic = _topics[key.substr(0, slash)];
    topic.Set(key.substr(slash + 1), FromText(value));
    _topics.Set(key.substr(0, slash), std::move(topic));
    if (_hasBegun) HostMessages::Send(gate, "VtTopicRemoteConfigFetched", key.substr(0, slash));
  } else {
    (key.find('.') != key.npos ? _config : _answers).Set(key, FromText(value));
  }
}

std::string LocalHost::Call(std::string_view method, std::span<const std::string> arguments) {
  auto argument = [&](size_t place) { return place < arguments.size() ? arguments[place] : std::string(); };
  if (tellings.contains(method)) Tell(method, arguments);

  if (method == "getVantorConfigTopicX") return _topics[argument(0)][argument(1)].Plain();
  if (method.starts_with("getVantor")) {
    auto answer = _topics[argument(0)][argument(1)].Plain();
    return answer.empty() ? argument(2) : answer;
  }
  if (method.starts_with("getConfig")) return ConfigOf(argument(0));
  if (auto chosen = _answers.Find(method)) {
    auto answer = chosen->Plain();
    // What the player did is told once, else every return to the game would open the same screen.
    if (method == shortcutCall || method == openingCall) _answers.Remove(method);
    return answer;
  }

  if (method == "getDeviceId" || method == "getCustomUserId" || method == "getGAID" || method == "getAdId")
    return _memory.Get("uuid");
  if (method == "getAppsFlyerUID" || method == "getFireBaseAppInstanceId")
    return "local-" + _memory.Get("uuid");
  if (method == "getLocalLanguage" || method == "getLocaleLanguage") return SystemTongue::Read().language;
  if (method == "getCountry") return SystemTongue::Read().country;
  if (method == "getTimeStamp") return fmt::to_string(engine::Clock::UtcMillis());
  if (method == "getAppOpenTime")
    return fmt::to_string(static_cast<int64_t>(engine::Clock::Unscaled() * 1000));
  if (method == "isFirstDay") return _memory.Get("first_day") == PhoneMemory::Today() ? "true" : "false";
  if (method == "scheduleNotification")
    return fmt::to_string(ScheduleNotification(Json::Object(
        {{"title", argument(1)}, {"text", argument(2)}, {"time", argument(3)}, {"data", argument(4)}})));
  if (method == "cancelNotification") CancelNotification(Tools::ParseInt(argument(0)));
  if (method == "cancelAllNotifications")
    for (const Json& notification : _memory.Notifications())
      CancelNotification(static_cast<int>(notification["id"].AsInt()));
  if (method == "getNativeData") return NativeData().Text();

  auto answer = answers.find(method);
  if (answer != answers.end()) return answer->second.Plain();
  if (tellings.contains(method)) return {};
  throw HostError(fmt::format("the phone knows no call \"{}\"", method));
}

// Long tables stand in files of their own beside the settings, each named after its path.
std::string LocalHost::ConfigOf(const std::string& path) const {
  if (const Json* value = _config.Find(path); value || _file.empty()) return value ? value->Plain() : "";
  return engine::Files::ReadFile(_file.parent_path() / "tables" / (path + ".json")).value_or("");
}

void LocalHost::Tell(std::string_view method, std::span<const std::string> arguments) {
  constexpr size_t longestLog = 10'000;  // a whole day of playing must not fill the memory
  if (_log.size() >= longestLog) _log.erase(_log.begin(), _log.begin() + longestLog / 2);
  _log.push_back({engine::Clock::UtcMillis(), std::string(method), {arguments.begin(), arguments.end()}});
  if (_listener) _listener(_log.back());

  // The shop's page for this game, when the settings know one.
  if (auto page = method == "gotoMarket" ? _answers.Find(method) : nullptr) {
    std::string link[]{page->Plain()};
    Call("openLink", link);
  }
  if (method == "quitApplication") engine::World::Quit();
  if (method == "startAppsFlyer")
    HostMessages::Send("OVAppsFlyer", "onConversionDataSuccess", Ask("getInstallSource"));
  if (method == "showSplashAd") HostMessages::Send(gate, "OnSplashFinish");
  if (method == "setGDPRGranted" && !arguments.empty() && arguments[0] == "True" && IsConsentMissing()) {
    _memory.Set("consent", true);
    HostMessages::Send(gate, "OnGDPRGranted");
  }
}

// Only when the settings want to see the question; elsewhere the ads take care of it.
bool LocalHost::IsConsentMissing() {
  return _answers["askForConsent"].AsBool() && _memory.Get("consent") != "true";
}

void LocalHost::Begin() {
  _hasBegun = true;
  engine::Object& object = engine::Object::Make("Phone");
  object.KeepAcrossScenes();
  object.Add<Returns>().phone = this;
  HostMessages::Send(gate, IsConsentMissing() ? "ShowGDPRLayer" : "OnGDPRGranted");
  _tasks->Start(FetchConfiguration());
}

engine::Task<> LocalHost::FetchConfiguration() {
  co_await engine::UnscaledSeconds(1);
  bool isFirst = _memory.Get("fetched") != "true";
  _memory.Set("fetched", true);
  HostMessages::Send(gate, "VtRemoteConfigFetched", isFirst ? "true" : "false");
}

// The game may still run, behind another app, when the time comes.
engine::Task<> LocalHost::Ring(int id, DateTime time) {
  co_await engine::Until([time] { return DateTime::Now() >= time; });
  HostMessages::Send("NotificationManager", "OnNotificationReceived", fmt::to_string(id));
}

int LocalHost::ScheduleNotification(const Json& notification) {
  int id = _memory.Schedule(notification);
  auto time = DateTime::Parse(notification["time"].AsText());
  if (time && *time > DateTime::Now()) _rings[id] = _tasks->Start(Ring(id, *time));
  return id;
}

void LocalHost::CancelNotification(int id) {
  _memory.Cancel(id);
  if (auto ring = _rings.extract(id)) _tasks->Stop(ring.mapped());
}

void LocalHost::OpenNotification(int id) {
  for (auto& one : _memory.Notifications())
    if (one["id"].AsInt() == id) _answers.Set(openingCall, one);
}

Json LocalHost::NativeData() {
  return Json::Object({{"country", Ask("getCountry")},
                       {"language", Ask("getLocalLanguage")},
                       {"os_version", Ask("getOsVersion")},
                       {"config_version", "local"},
                       {"segment", ""},
                       {"user_id", _memory.Get("uuid")},
                       {"name", Ask("getAppBundleID")},
                       {"version", Ask("getAppVersionName")},
                       {"first_version", _memory.Keep("first_version", Ask("getAppVersionName"))},
                       {"time", Ask("getTimeStamp")},
                       {"first_code", _memory.Keep("first_code", Ask("getAppVersionCode"))},
                       {"code", Ask("getAppVersionCode")},
                       {"gdpr_status", Ask("getGDPRStatusForUnity")},
                       {"uuid", _memory.Get("uuid")},
                       {"time_zone", fmt::format("{:+}", Tools::GetTimeGap() / 3600)},
                       {"app_bundle", Ask("getAppBundleID")},
                       {"install_time", _memory.Get("install_time")},
                       {"fingerprint", ""},
                       {"country_source", Ask("getCountrySource")},
                       {"device_band", Ask("getDeviceBrand")},
                       {"device_model", Ask("getDeviceModel")},
                       {"sdk_int", Ask("getSDKInt")}});
}

}  // namespace game
