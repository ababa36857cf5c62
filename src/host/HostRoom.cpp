#include "host/HostRoom.h"

#include "device/Preferences.h"
#include "host/ApplicationLifeCycleManager.h"
#include "host/NativeCall.h"
#include "host/PhoneReports.h"
#include "host/PlatformBridge.h"
#include "host/ShortcutsManager.h"
#include "host/beans/BestScore.h"
#include "host/beans/Rating.h"
#include "host/topics/VantorConfig.h"
#include "scene/Kinds.h"
#include "state/neighbours/HostFacts.h"
#include "state/neighbours/RemoteRules.h"
#include "state/records/InterAdsConfig.h"

namespace game {

namespace {

class Facts : public HostFacts {
 public:
  bool IsDebugBuild() override { return PlatformBridge::isDebug(); }
  std::string AppIdentifier() override { return PlatformBridge::GetAppBundleID(); }
  bool LooksLikeFakeClicks() override {
    return PlatformBridge::getConfigBoolean("Application.AdConfig.IVT.Switch", false) &&
           engine::Preferences::GetInt("ivt_status") != 0;
  }
  std::string CustomerUserIdAndType() override { return PlatformBridge::GetCustomerUserIdAndType(); }
  std::string NewCustomerUserIdAndType() override { return PlatformBridge::GetNewCustomerUserIdAndType(); }
  std::optional<DeviceIdentity> PhoneIdentity() override {
    if (!PlatformBridge::IsShouldUseRdcId()) return {};
    return DeviceIdentity{PlatformBridge::getDeviceId(), "UUID"};
  }
  void UseCustomerUserId(std::string_view id) override { PlatformBridge::SetCustomerUserIdToVT(id); }
};

class Rules : public RemoteRules {
 public:
  bool Switch(std::string_view key) override { return PlatformBridge::getConfigBoolean(key, false); }
  BestScoreRules BestScores() override {
    auto& strategy = *VantorConfig::Instance().GetBestScoreStrategy();
    return {strategy.Switch, strategy.max_gap_to_target, strategy.roundstart_banner_show_place};
  }
  RatePromptRules RatePrompt() override {
    auto& strategy = *VantorConfig::Instance().RateAlertStrategy();
    auto& popup = strategy.popup_time;
    RatePromptRules rules{.mostPrompts = popup.rate_max_count,
                          .roundsWithoutAds = strategy.popup_time_with_no_ads_round};
    if (auto& first = popup.first_popup_time) rules.first = {first->unit, first->time, First(first->day)};
    if (!popup.follow_up_popup_time.empty()) {
      auto& next = popup.follow_up_popup_time.front();
      rules.next = {next.unit, next.time, First(next.day_interval), next.mode == "one_time"};
    }
    return rules;
  }
  InterAdsConfig InterAds() override { return VantorManager::GetInterAdsConfig(); }
  int HistoryRoundCount() override { return VantorConfig::Instance().GetHistoryRoundCount(); }
  bool HintSwitch() override { return VantorManager::GetHintSwitch(); }
  bool HintIntroductionSwitch() override { return VantorManager::GetHintIntroductionSwitch(); }
  std::string TutorialVersion() override { return VantorConfig::Instance().GetTutorialStrategy(); }
  bool ShouldShowGuide(int tip) override { return VantorConfig::Instance().ShouldShowGuide(tip); }
  void GradePlayer() override { VantorConfig::Instance().SetAudienceAbilityGrade(); }

 private:
  static std::optional<int> First(const std::vector<int>& list) {
    return list.empty() ? std::nullopt : std::optional(list.front());
  }
};

}  // namespace

void HostRoom::Open() {
  static Facts facts;
  static Rules rules;
  static PhoneReports reports;
  HostFacts::Register(&facts);
  RemoteRules::Register(&rules);
  Reports::Register(&reports);

  engine::ComponentKind::Add<NativeCall, ShortcutsManager, ApplicationLifeCycleManager>();
}

}  // namespace game
