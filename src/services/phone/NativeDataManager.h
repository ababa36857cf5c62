#pragma once
#include <string>
#include <string_view>

#include "app/Singleton.h"
#include "base/Json.h"
#include "base/Task.h"

namespace game {

// What the phone knows about itself and this copy of the game: asked once while the game starts, read by
// reports and by the settings. Whatever the phone can't tell stays empty.
class NativeDataManager : public Singleton<NativeDataManager> {
 public:
  void Init();
  std::string GetUserId();

  engine::Json NativeData = engine::Json::Object();  // everything else, by name
  std::string GdprStatus;
  std::string FirebaseAppInstanceId;  // may come late, and is kept for the next start
  std::string DeviceId, Gaid, AppsFlyerUID;
  std::string AppVersionName;
  int AppVersionCode = -1;
  std::string AppBundleId, AppleAppId;
  std::string CountryCode, DeviceModel, DeviceBrand, OsVersion;

 private:
  void GetFireBaseAppInstanceId();
  engine::Task<> UpdateFirebaseInstanceId();
  void KeepFirebaseInstanceId(const std::string& id);
  static bool UpdateAdEventSDKAppInstanceId(std::string_view appInstanceId);  // false: not ready for it

  std::string _userId;
  engine::Tasks _tasks;
};

}  // namespace game
