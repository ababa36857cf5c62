#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "base/DateTime.h"
#include "base/Json.h"

namespace game {

// Everything that the game says to the phone around it and asks of it. Beside it only the reports and the
// trackers have a word with the Host (PhoneReports, TrackingServices). A call that the host doesn't know
// fails with a HostError; an unusable answer of the configuration gives the default. Main thread only.
class PlatformBridge {
 public:
  // --- remote configuration: topics, their events and the player's properties ---
  static bool GetVantorBooleanTopicX(std::string_view topicId, std::string_view key,
                                     std::string_view otherwise);
  static double GetVantorDoubleTopicX(std::string_view topicId, std::string_view key,
                                      std::string_view otherwise);
  static std::string GetVantorStringTopicX(std::string_view topicId, std::string_view key,
                                           std::string_view otherwise);
  // The key's value as JSON text; "" when there is none.
  static std::string GetVantorConfigTopicX(std::string_view topicId, std::string_view key);
  static void LogVantorEvent(std::string_view name, bool hasValue = false, std::string_view value = "");
  static void LogVantorEvent(std::string_view name, double value);
  static void LogVantorTopicEvent(std::string_view topicId, std::string_view name, bool hasValue = false,
                                  std::string_view value = "");
  static void LogVantorTopicEvent(std::string_view topicId, std::string_view name, double value);
  static void SetMiniGameSwitch(bool on);
  static void SetDailyChallengeSwitch(bool on);
  static void SetCustomerUserIdToVT(std::string_view cuid);
  static std::string GetCustomerUserIdAndType();
  static std::string GetNewCustomerUserIdAndType();  // "id|type" or ""
  static bool IsShouldUseRdcId();

  static void SetCustomUserProperty(std::string_view name, std::string_view tag);
  static void SetCustomUserPropertyImmediately(std::string_view name, std::string_view tag);
  static void SetCustomUserPropertyDouble(std::string_view name, double value);
  static void SetCustomUserPropertyDoubleImmediately(std::string_view name, double value);
  static void SetCustomUserPropertyBoolean(std::string_view name, bool value);
  static void SetCustomUserPropertyBooleanImmediately(std::string_view name, bool value);
  static void SetCustomUserPropertyLevel(std::string_view name, int value);
  static void SetCustomUserPropertyLevelImmediately(std::string_view name, int value);

  // --- configuration of the app, by dotted path ---
  static bool getConfigBoolean(std::string_view path, bool otherwise);
  static int getConfigInt(std::string_view path, int otherwise);
  static float getConfigFloat(std::string_view path, float otherwise);
  static std::string getConfigString(std::string_view path, std::string_view otherwise);
  static std::string getConfigList(std::string_view path);  // JSON text
  static std::string getConfigMap(std::string_view path);   // JSON text
  static bool IsLTVControlOpen();
  static bool WantsDeveloperEvents();
  static void ShowPrivacy();
  static void OpenLink(std::string_view link);  // in the phone's browser

  // --- analytics ---
  static void SendFirebase(std::string_view name, const engine::Json& parameters);
  static void SendFirebaseRevenue(std::string_view name, std::string_view revenue, std::string_view currency);
  static void LogFirebaseAnalyticsEvent(std::span<const std::string> datas);
  static void OnAppsFlyerTrackerCallback(std::string_view conversion);
  static std::string GetFireBaseAppInstanceId();
  static void InitiateFireBaseAppInstanceId();
  // This phone doesn't want them.
  static void SendFirebaseApplovinEvent(std::string_view /*data*/) {}
  static void LogFirebaseAnalyticsAdmobEvent(std::string_view /*data*/) {}
  // Elsewhere the player is asked whether he may be tracked.
  static void showTrackingTransparency() {}
  static int trackingTransparencyStatus() { return 0; }
  static bool IsCurrentVersionGreaterThan14() { return false; }

  // --- consent ---
  static std::string GetConsentString();
  static void SetGDPRGranted(bool granted);
  static std::string GetGDPRStatus();

  // --- the device and the app ---
  static std::string getDeviceId();
  static std::string GetMaxUserId();
  static std::string GetGAID();
  static std::string GetAppsFlyerUID();
  static std::string GetAppBundleID();
  static std::string getPackageName(std::string_view otherwise);
  static std::string GetAppVersionName();
  static int GetAppVersionCode();
  static std::string GetOsVersion();
  static std::string GetSDKInt();
  static std::string getSystemApiLevel();
  static std::string GetCountry();
  static std::string GetCountrySource();
  static std::string GetDeviceBrand();
  static std::string GetDeviceModel();
  static std::string GetLocalLanguage();
  static std::string GetLocaleLanguage();
  static std::string GetNetworkType();
  static std::string networkStatus();
  static bool isFirstDay();
  static std::string GetDisplayModeWidthAndHeight();
  static float GetNavigationBarHeight();
  static int GetBannerHeight();
  static int64_t GetEnterGameTime();    // milliseconds since the app was opened
  static engine::Json GetNativeData();  // fails when the host has no object
  static bool isDebug();
  static bool HasNotch();  // the camera sits in the screen
  static float getSafeAreaTopPadding();
  static bool IsAirPlaneModeOn();
  static bool IsWifiEnabled();
  static bool IsWifiConnected();
  static int64_t getTimeStamp();  // Unix milliseconds by the host's clock
  static std::string getAdId();
  static std::string getIp();
  static std::string getNetworkStatus();

  // --- ads ---
  static void LoadBannerAd(std::string_view adUnitId);
  static void LoadSplashAd();
  static void ShowSplashAd(std::string_view entrance);
  static void OpenShortcut() {}
  static void HideShortcut() {}

  // --- shop, friends ---
  static void gotoMarket();
  // The shop's form for a rating, over the game: asked for first, then shown. "" or what went wrong.
  static std::string RequestReview();
  static std::string LaunchReview();
  static void shareOverFacebook();
  static bool isGooglePlayBind();
  static void loginGooglePlay();
  static void updateLeaderBoardData(int score);
  static void showLeaderboard();

  // --- notifications, vibration, the system ---
  static void NotifyInited(bool isShouldPush);
  static void StopNotification();
  static bool CheckNotifyPermission();
  // Notifications come through a channel, which the player can silence in the phone's own settings. An
  // importance of 4 also shows them over other apps.
  static void RegisterNotificationChannel(std::string_view id, std::string_view name,
                                          std::string_view description, int importance);
  // The phone shows it at that time on the player's clock, whether the game runs or not. The number is for
  // Cancel; `data` comes back when the player opens the game with it.
  static int ScheduleNotification(std::string_view channel, std::string_view title, std::string_view text,
                                  engine::DateTime time, std::string_view data);
  static void CancelNotification(int id);
  static void CancelAllNotifications();
  // The notification that brought the player here: {"id","data",...}, once; null when there was none.
  static engine::Json GetOpeningNotification();
  static void doRibrator(int time, int amplitude);
  static void AndroidVibratorStart(std::string_view pattern, std::string_view amplitude,
                                   std::string_view repeat);
  static void AndroidVibratorStop();
  static void HapticFeedback(int constant);  // 1 VIRTUAL_KEY, 2 CONFIRM, 3 LONG_PRESS
  static void Shack(int /*index*/) {}
  static void isBGMMuted(bool mute);
  static void showToast(std::string_view toast);
  static void onFinish();
  static void QuitApplication();
  static void JumpToSystemWifiSettingPage();
  static std::string GetShortCutAction();  // what the player chose on the app's icon, or ""

  static void Reset();
};

}  // namespace game
