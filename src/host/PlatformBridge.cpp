#include "host/PlatformBridge.h"

#include <fmt/ranges.h>

#include <array>
#include <charconv>

#include "base/Log.h"
#include "host/Host.h"

namespace game {

using engine::Json;
using engine::Log;

namespace {

constexpr std::string_view TAG = "PlatformBridge-------";
std::string consent;  // the first answer that wasn't empty

std::string Written(bool value) { return value ? "True" : "False"; }
std::string Written(int value) { return fmt::to_string(value); }
std::string Written(std::string_view text) { return std::string(text); }
std::string Written(const char* text) { return text; }

template <class... T>
std::string Ask(std::string_view method, const T&... arguments) {
  std::array<std::string, sizeof...(T)> texts{Written(arguments)...};
  return Host::Current().Call(method, texts);
}

std::string_view Trimmed(std::string_view text) {
  auto first = text.find_first_not_of(" \t\r\n");
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

bool ToFlag(std::string_view text, bool otherwise) {
  std::string word(Trimmed(text));
  for (char& c : word) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
  if (word == "true") return true;
  return word == "false" ? false : otherwise;
}

double ToNumber(std::string_view text, double otherwise) {
  text = Trimmed(text);
  if (text.starts_with('+')) text.remove_prefix(1);
  double value;
  auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && stop == text.data() + text.size() ? value : otherwise;
}

template <class... T>
bool AskFlag(std::string_view method, const T&... arguments) {
  return ToFlag(Ask(method, arguments...), false);
}
template <class... T>
double AskNumber(std::string_view method, const T&... arguments) {
  return ToNumber(Ask(method, arguments...), 0);
}

std::string Or(std::string answer, std::string_view otherwise) {
  return answer.empty() ? std::string(otherwise) : answer;
}

// Plain digits with a point, whatever the phone's language.
std::string Decimal(double value) { return fmt::format("{}", value); }
std::string Decimal(float value) { return fmt::format("{}", value); }

template <class T>
void TellProperty(std::string_view method, std::string_view name, const T& value) {
  Log::Info("CustomUserProperty:{}, {}", name, value);
  Ask(method, name, value);
}

}  // namespace

// --- remote configuration ---

bool PlatformBridge::GetVantorBooleanTopicX(std::string_view topicId, std::string_view key,
                                            std::string_view otherwise) {
  return AskFlag("getVantorBooleanTopicX", topicId, key, otherwise);
}
double PlatformBridge::GetVantorDoubleTopicX(std::string_view topicId, std::string_view key,
                                             std::string_view otherwise) {
  return AskNumber("getVantorDoubleTopicX", topicId, key, otherwise);
}
std::string PlatformBridge::GetVantorStringTopicX(std::string_view topicId, std::string_view key,
                                                  std::string_view otherwise) {
  return Ask("getVantorStringTopicX", topicId, key, otherwise);
}
std::string PlatformBridge::GetVantorConfigTopicX(std::string_view topicId, std::string_view key) {
  return Ask("getVantorConfigTopicX", topicId, key);
}

void PlatformBridge::LogVantorEvent(std::string_view name, bool hasValue, std::string_view value) {
  Log::Info("LogVantorEvent eventName: {} eventValue: {}", name, value);
  Ask("logVantorEvent", name, hasValue, value);
}
void PlatformBridge::LogVantorEvent(std::string_view name, double value) {
  LogVantorEvent(name, true, Decimal(value));
}
void PlatformBridge::LogVantorTopicEvent(std::string_view topicId, std::string_view name, bool hasValue,
                                         std::string_view value) {
  Log::Info("LogVantorTopicEvent topicId: {} eventName: {} eventValue: {}", topicId, name, value);
  Ask("logVantorTopicEvent", topicId, name, hasValue, value);
}
void PlatformBridge::LogVantorTopicEvent(std::string_view topicId, std::string_view name, double value) {
  LogVantorTopicEvent(topicId, name, true, Decimal(value));
}

// These two switches are the only flags that the host knows in small letters.
void PlatformBridge::SetMiniGameSwitch(bool on) { Ask("setMiniGameSwitch", on ? "true" : "false"); }
void PlatformBridge::SetDailyChallengeSwitch(bool on) {
  Ask("setDailyChallengeSwitch", on ? "true" : "false");
}

void PlatformBridge::SetCustomerUserIdToVT(std::string_view cuid) { Ask("setCustomerUserIdToVT", cuid); }
std::string PlatformBridge::GetCustomerUserIdAndType() { return Ask("getCustomerUserIdAndType"); }
std::string PlatformBridge::GetNewCustomerUserIdAndType() { return Ask("getNewCustomerUserIdAndType"); }
bool PlatformBridge::IsShouldUseRdcId() { return AskFlag("isShouldUseRdcId"); }

void PlatformBridge::SetCustomUserProperty(std::string_view name, std::string_view tag) {
  TellProperty("setCustomUserProperty", name, tag);
}
void PlatformBridge::SetCustomUserPropertyImmediately(std::string_view name, std::string_view tag) {
  TellProperty("setCustomUserPropertyImmediately", name, tag);
}
void PlatformBridge::SetCustomUserPropertyDouble(std::string_view name, double value) {
  TellProperty("setCustomUserPropertyDouble", name, Decimal(value));
}
void PlatformBridge::SetCustomUserPropertyDoubleImmediately(std::string_view name, double value) {
  TellProperty("setCustomUserPropertyDoubleImmediately", name, Decimal(value));
}
void PlatformBridge::SetCustomUserPropertyBoolean(std::string_view name, bool value) {
  TellProperty("setCustomUserPropertyBoolean", name, value);
}
void PlatformBridge::SetCustomUserPropertyBooleanImmediately(std::string_view name, bool value) {
  TellProperty("setCustomUserPropertyBooleanImmediately", name, value);
}
void PlatformBridge::SetCustomUserPropertyLevel(std::string_view name, int value) {
  TellProperty("setCustomUserPropertyLevel", name, value);
}
void PlatformBridge::SetCustomUserPropertyLevelImmediately(std::string_view name, int value) {
  TellProperty("setCustomUserPropertyLevelImmediately", name, value);
}

// --- configuration of the app ---

bool PlatformBridge::getConfigBoolean(std::string_view path, bool otherwise) {
  return ToFlag(Ask("getConfigBoolean", path, otherwise), otherwise);
}
int PlatformBridge::getConfigInt(std::string_view path, int otherwise) {
  return static_cast<int>(ToNumber(Ask("getConfigInt", path, otherwise), otherwise));
}
float PlatformBridge::getConfigFloat(std::string_view path, float otherwise) {
  return static_cast<float>(ToNumber(Ask("getConfigFloat", path, Decimal(otherwise)), otherwise));
}
std::string PlatformBridge::getConfigString(std::string_view path, std::string_view otherwise) {
  return Or(Ask("getConfigString", path, otherwise), otherwise);
}
std::string PlatformBridge::getConfigList(std::string_view path) { return Ask("getConfigList", path); }
std::string PlatformBridge::getConfigMap(std::string_view path) { return Ask("getConfigMap", path); }

bool PlatformBridge::IsLTVControlOpen() { return getConfigBoolean("Application.LTVControl.Enable", false); }

void PlatformBridge::ShowPrivacy() {
  auto link = getConfigString("Application.App.Privacy", "");
  if (link.empty()) {
    Log::Info("未在config中配置Privacy字段");
  } else {
    Ask("openLink", link);
  }
}

// --- analytics ---

void PlatformBridge::SendFirebase(std::string_view name, const Json& parameters) {
  std::string text;
  for (auto& [key, value] : parameters.All())
    text += fmt::format("{}\\|{}\\|", key, value.IsText() ? value.AsText() : value.Text());
  if (!text.empty()) text.pop_back();
  Ask("logFirebaseEvent", name, text);
}
void PlatformBridge::SendFirebaseRevenue(std::string_view name, std::string_view revenue,
                                         std::string_view currency) {
  Ask("sendFirebaseRevenue", name, revenue, currency);
}
void PlatformBridge::LogFirebaseAnalyticsEvent(std::span<const std::string> datas) {
  if (!datas.empty()) Ask("logFirebaseAnalyticsEvent", fmt::to_string(fmt::join(datas, "==")));
}
void PlatformBridge::OnAppsFlyerTrackerCallback(std::string_view conversion) {
  Log::Info("{}OnAppsFlyerTrackerCallback {}", TAG, conversion);
  Ask("onAppsFlyerCallback", conversion);
}
std::string PlatformBridge::GetFireBaseAppInstanceId() { return Ask("getFireBaseAppInstanceId"); }
void PlatformBridge::InitiateFireBaseAppInstanceId() { Ask("initiateFireBaseAppInstanceId"); }

// --- consent ---

std::string PlatformBridge::GetConsentString() {
  if (consent.empty()) consent = Trimmed(Ask("getConsentString"));
  return consent;
}
void PlatformBridge::SetGDPRGranted(bool granted) { Ask("setGDPRGranted", granted); }
std::string PlatformBridge::GetGDPRStatus() { return Ask("getGDPRStatusForUnity"); }

// --- the device and the app ---

std::string PlatformBridge::getDeviceId() { return Ask("getDeviceId"); }
std::string PlatformBridge::GetMaxUserId() { return Ask("getCustomUserId"); }
std::string PlatformBridge::GetGAID() { return Ask("getGAID"); }
std::string PlatformBridge::GetAppsFlyerUID() { return Ask("getAppsFlyerUID"); }
std::string PlatformBridge::GetAppBundleID() { return Ask("getAppBundleID"); }
std::string PlatformBridge::getPackageName(std::string_view otherwise) {
  return Or(Ask("getPackageName"), otherwise);
}
std::string PlatformBridge::GetAppVersionName() { return Ask("getAppVersionName"); }
int PlatformBridge::GetAppVersionCode() { return static_cast<int>(AskNumber("getAppVersionCode")); }
std::string PlatformBridge::GetOsVersion() { return Ask("getOsVersion"); }
std::string PlatformBridge::GetSDKInt() { return Ask("getSDKInt"); }
std::string PlatformBridge::getSystemApiLevel() { return Ask("getSystemApiLevel"); }
std::string PlatformBridge::GetCountry() { return Ask("getCountry"); }
std::string PlatformBridge::GetCountrySource() { return Ask("getCountrySource"); }
std::string PlatformBridge::GetDeviceBrand() { return Ask("getDeviceBrand"); }
std::string PlatformBridge::GetDeviceModel() { return Ask("getDeviceModel"); }
std::string PlatformBridge::GetLocalLanguage() { return Ask("getLocalLanguage"); }
std::string PlatformBridge::GetLocaleLanguage() { return Ask("getLocaleLanguage"); }
std::string PlatformBridge::GetNetworkType() { return Ask("getNetworkType"); }
std::string PlatformBridge::networkStatus() { return Ask("networkStatus"); }
bool PlatformBridge::isFirstDay() { return AskFlag("isFirstDay"); }
std::string PlatformBridge::GetDisplayModeWidthAndHeight() { return Ask("getDisplayModeWidthAndHeight"); }
float PlatformBridge::GetNavigationBarHeight() {
  return static_cast<float>(AskNumber("getNavigationBarHeight"));
}
int PlatformBridge::GetBannerHeight() {
  int height = static_cast<int>(AskNumber("getBannerHeight"));
  Log::Info("{}getBannerHeight{}", TAG, height);
  return height;
}
int64_t PlatformBridge::GetEnterGameTime() { return static_cast<int64_t>(AskNumber("getAppOpenTime")); }
Json PlatformBridge::GetNativeData() {
  Json facts = Json::Parse(Ask("getNativeData"));
  if (!facts.IsObject()) throw HostError("getNativeData: expected a JSON object");
  return facts;
}
bool PlatformBridge::isDebug() { return AskFlag("isDebug"); }
bool PlatformBridge::IsAirPlaneModeOn() { return AskFlag("isAirPlaneModeOn"); }
bool PlatformBridge::IsWifiEnabled() { return AskFlag("isWifiEnabled"); }
bool PlatformBridge::IsWifiConnected() { return AskFlag("isWifConnected"); }
int64_t PlatformBridge::getTimeStamp() { return static_cast<int64_t>(AskNumber("getTimeStamp")); }
std::string PlatformBridge::getAdId() { return Ask("getAdId"); }
std::string PlatformBridge::getIp() { return Ask("getIp"); }
std::string PlatformBridge::getNetworkStatus() { return Ask("getNetworkStatus"); }

// --- ads ---

void PlatformBridge::LoadBannerAd(std::string_view adUnitId) { Ask("loadBannerAd", adUnitId); }
void PlatformBridge::LoadSplashAd() { Ask("loadSplashAd"); }
void PlatformBridge::ShowSplashAd(std::string_view entrance) { Ask("showSplashAd", entrance); }

// --- shop, friends ---

void PlatformBridge::gotoMarket() { Ask("gotoMarket"); }
void PlatformBridge::shareOverFacebook() { Ask("shareOverFacebook"); }
bool PlatformBridge::isGooglePlayBind() { return AskFlag("isGooglePlayBind"); }
void PlatformBridge::loginGooglePlay() { Ask("loginGooglePlay"); }
void PlatformBridge::updateLeaderBoardData(int score) { Ask("updateLeaderBoardData", score); }
void PlatformBridge::showLeaderboard() { Ask("showLeaderboard"); }

// --- notifications, vibration, the system ---

void PlatformBridge::NotifyInited(bool isShouldPush) { Ask("onJSInited", isShouldPush); }
void PlatformBridge::StopNotification() { Ask("stopNotification"); }
bool PlatformBridge::CheckNotifyPermission() { return AskFlag("checkNotifyPermission"); }
void PlatformBridge::doRibrator(int time, int amplitude) { Ask("doVibrator", time, amplitude); }
void PlatformBridge::AndroidVibratorStart(std::string_view pattern, std::string_view amplitude,
                                          std::string_view repeat) {
  Ask("vibratorStart", pattern, amplitude, repeat);
}
void PlatformBridge::AndroidVibratorStop() { Ask("vibratorStop"); }
void PlatformBridge::HapticFeedback(int constant) {
  constexpr std::string_view names[]{"VIRTUAL_KEY", "CONFIRM", "LONG_PRESS"};
  if (constant >= 1 && constant <= 3) Ask("hapticFeedback", names[constant - 1]);
}
void PlatformBridge::isBGMMuted(bool mute) { Ask("isBGMMuted", mute); }
void PlatformBridge::showToast(std::string_view toast) { Ask("showToast", toast); }
void PlatformBridge::onFinish() { Ask("onFinish"); }
void PlatformBridge::QuitApplication() { Ask("quitApplication"); }
void PlatformBridge::JumpToSystemWifiSettingPage() { Ask("jumpToSystemWifiSettingPage"); }
std::string PlatformBridge::GetShortCutAction() { return Ask("getShortCutAction"); }

void PlatformBridge::Reset() { consent.clear(); }

}  // namespace game
