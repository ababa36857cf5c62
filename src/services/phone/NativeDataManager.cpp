#include "services/phone/NativeDataManager.h"

#include "base/Clock.h"
#include "base/Failure.h"
#include "host/PlatformBridge.h"
#include "services/neighbours/AdEvents.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Json;

namespace {

constexpr double askAgainSeconds = 7;

Json AskNativeData() {
  try {
    return PlatformBridge::GetNativeData();
  } catch (...) {
    LogHelper::LogError(engine::FailureText());
    return Json::Object();
  }
}

}  // namespace

void NativeDataManager::Init() {
  NativeData = AskNativeData();
  GdprStatus = PlatformBridge::GetGDPRStatus();
  GetFireBaseAppInstanceId();
  DeviceId = PlatformBridge::getDeviceId();
  Gaid = PlatformBridge::GetGAID();
  AppsFlyerUID = PlatformBridge::GetAppsFlyerUID();
  AppVersionName = PlatformBridge::GetAppVersionName();
  AppVersionCode = PlatformBridge::GetAppVersionCode();
  AppBundleId = PlatformBridge::GetAppBundleID();
  AppleAppId = PlatformBridge::getConfigString("libCommons.Analytics.AppleAppID", "");
  CountryCode = PlatformBridge::GetCountry();
  DeviceModel = PlatformBridge::GetDeviceModel();
  DeviceBrand = PlatformBridge::GetDeviceBrand();
  OsVersion = PlatformBridge::GetOsVersion();
  Reports::Get().Event("NativeData_Generate_End");
}

std::string NativeDataManager::GetUserId() {
  if (_userId.empty()) {
    const Json& id = NativeData["user_id"];
    _userId = id.IsText() || id.IsNull() ? id.AsText() : id.Text();
  }
  return _userId;
}

void NativeDataManager::GetFireBaseAppInstanceId() {
  FirebaseAppInstanceId = ManagerLocalData::GetStringData(ManagerLocalData::FirebaseAppInstanceId);
  _tasks.Start(UpdateFirebaseInstanceId());
}

// The phone may need a while to get its id. It is asked to hurry once; without an answer the stored one
// stays.
engine::Task<> NativeDataManager::UpdateFirebaseInstanceId() {
  co_await engine::UnscaledSeconds(askAgainSeconds);
  std::string id = PlatformBridge::GetFireBaseAppInstanceId();
  if (id.empty()) {
    PlatformBridge::InitiateFireBaseAppInstanceId();
    co_await engine::UnscaledSeconds(askAgainSeconds);
    id = PlatformBridge::GetFireBaseAppInstanceId();
  }
  if (id.empty()) co_return LogHelper::Log("FirebaseAppInstanceId get failed. stop retry.", false);

  if (id != FirebaseAppInstanceId) {
    FirebaseAppInstanceId = id;
    ManagerLocalData::SetStringData(ManagerLocalData::FirebaseAppInstanceId, id);
  }
  while (!AdEvents::Get().IsReady()) co_await engine::UnscaledSeconds(askAgainSeconds);
  AdEvents::Get().SetAppInstanceId(id);
}

}  // namespace game
