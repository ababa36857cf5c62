#include "host/HostRoom.h"

#include "host/ApplicationLifeCycleManager.h"
#include "host/NativeCall.h"
#include "host/PhoneReports.h"
#include "host/PhoneRules.h"
#include "host/PlatformBridge.h"
#include "host/ShortcutsManager.h"
#include "scene/Kinds.h"
#include "state/neighbours/HostFacts.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr Stored<int> fakeClicks{"ivt_status"};

class Facts : public HostFacts {
 public:
  bool IsDebugBuild() override { return PlatformBridge::isDebug(); }
  std::string AppIdentifier() override { return PlatformBridge::GetAppBundleID(); }
  bool LooksLikeFakeClicks() override {
    return PlatformBridge::getConfigBoolean("Application.AdConfig.IVT.Switch", false) &&
           fakeClicks.Get() != 0;
  }
  void MarkFakeClicks(int status) override {
    fakeClicks.Set(status);
    ManagerLocalData::SaveData();
  }
  std::string CustomerUserIdAndType() override { return PlatformBridge::GetCustomerUserIdAndType(); }
  std::string NewCustomerUserIdAndType() override { return PlatformBridge::GetNewCustomerUserIdAndType(); }
  std::optional<DeviceIdentity> PhoneIdentity() override {
    if (!PlatformBridge::IsShouldUseRdcId()) return {};
    return DeviceIdentity{PlatformBridge::getDeviceId(), "UUID"};
  }
  void UseCustomerUserId(std::string_view id) override { PlatformBridge::SetCustomerUserIdToVT(id); }
};

}  // namespace

void HostRoom::Open() {
  static Facts facts;
  static PhoneRules rules;
  static PhoneReports reports;
  HostFacts::Register(&facts);
  RemoteRules::Register(&rules);
  Reports::Register(&reports);

  engine::ComponentKind::Add<NativeCall, ShortcutsManager, ApplicationLifeCycleManager>();
}

}  // namespace game
