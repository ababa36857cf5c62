#include "board/round/MiniGameNoticeManager.h"

#include "base/DateTime.h"
#include "board/Requests.h"
#include "board/round/BlockModelManager.h"
#include "host/PlatformBridge.h"
#include "host/VantorRemoteController.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/InstallSource.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"
#include "state/store/DayCounter.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr std::string_view roundStarts = "ROUND_START_TIMES";
constexpr std::string_view customisedReported = "First_Time_Customised";
constexpr std::string_view firstShown = "minigame_notice_first_pop_up",
                           firstReady = "minigame_notice_ready_pop_up";

DayCounter Shown() {
  return {"minigame_notice_pop_up_date", DayCounter::millis, "minigame_notice_daily_pop_up_times",
          Belongs::ToMainGame};
}

const MiniGameListStrategy& Strategy() { return *VantorConfig::Instance().GetMiniGameListStrategy(); }

void Log(std::string_view text) { LogHelper::Log(fmt::format("MiniGameNoticeManager---------{}", text)); }

}  // namespace

const UserConifg& MiniGameNoticeManager::CurrentUser() {
  const Popup_time_strategy& users = Strategy().whatsnew_popup.popup_time_strategy;
  return InstallSource::Get().IsNonOrganic() ? users.customized_user : users.organic_user;
}

void MiniGameNoticeManager::PopUpByCoolStart(int times) {
  PopUpByStart(times, CurrentUser().follow_up_popup_time.each_num_cool_start, "EachNumCoolStart");
}
void MiniGameNoticeManager::PopUpByWarmStart(int times) {
  PopUpByStart(times, CurrentUser().follow_up_popup_time.each_num_warm_start, "EachNumWarmStart");
}
void MiniGameNoticeManager::PopUpByRoundStart(int times) {
  PopUpByStart(times, CurrentUser().follow_up_popup_time.each_num_round_start_1_step, "EachNumRoundStart");
}

void MiniGameNoticeManager::CountRoundStart() {
  int times = CountOn(ManagerLocalData::GetIntData(roundStarts));
  ManagerLocalData::SetIntData(roundStarts, times);
  PopUpByRoundStart(times);
}

void MiniGameNoticeManager::PopUpByStart(int times, int interval, std::string_view entrance) {
  if (!VerifyOtherPopUpLegal()) return;
  _isNeedPopUp = interval > 0 && times > 0 && times % interval == 0;
  if (!_isNeedPopUp) return;
  _eachNumber = interval;
  _dialogEntrance = entrance;
  Log(fmt::format("PopUpBy{} is true", entrance.substr(std::string_view("EachNum").size())));
}

bool MiniGameNoticeManager::VerifyOtherPopUpLegal() {
  if (ManagerLocalData::GetIntData(firstShown) == 0) return false;
  if (Strategy().function_switch == "off" || Strategy().whatsnew_popup.function_switch == "off") return false;
  return Shown().Today() < CurrentUser().follow_up_popup_time.daily_show_max_times;
}

int MiniGameNoticeManager::GetCurDailyMaxTimes() const {
  return CurrentUser().follow_up_popup_time.daily_show_max_times;
}
First_popup_time MiniGameNoticeManager::GetCurStepAfterTutorialAndNumLevel() const {
  return CurrentUser().first_popup_time;
}
void MiniGameNoticeManager::VtRemoteCallback() { VantorConfig::Instance().UpdateMiniGameListStrategy(); }

void MiniGameNoticeManager::DealWithMiniGameNotice() {
  const RoundStatus& status = GameGlobals::Round;
  if (status.slides == 1 && ManagerLocalData::GetIntData(firstReady) == 1) ShowFirstNotice();
  bool isFirst = IsNeedFirstPopUp(PlayerProfile::AfterGuideSlideNumber(), status.level);
  if (BlockModelManager::Instance().CheckGameOver()) {
    _isNeedPopUp = false;
  } else if (isFirst) {
    ShowFirstNotice();
  } else if (std::exchange(_isNeedPopUp, false)) {
    ShowNotice();
    Shown().Add();
  }
}

void MiniGameNoticeManager::ShowNotice() {
  Reports::Get().TopicEvent("topic-8i8anz65e", "customised_action_popup");
  Tell(AnnounceMiniGame{});
}

void MiniGameNoticeManager::ShowFirstNotice() {
  ShowNotice();
  ManagerLocalData::SetIntData(firstShown, 1);
  ManagerLocalData::SetIntData(firstReady, 0);
}

namespace {

bool IsReached(const First_popup_time& when, int steps, int level) {
  if (when.steps_after_tutorial != -1) return steps >= when.steps_after_tutorial;
  return when.num_level != -1 && level >= when.num_level;
}

}  // namespace

bool MiniGameNoticeManager::IsNeedFirstPopUp(int stepsAfterTutorial, int levelNumber) {
  if (ManagerLocalData::GetIntData(firstShown) != 0 || !IsNeedEndConversion(stepsAfterTutorial, levelNumber))
    return false;
  SendEsFirst_Time_Customised();
  InstallSource::Get().CompleteConversion();
  if (!IsReached(CurrentUser().first_popup_time, stepsAfterTutorial, levelNumber)) return false;
  ManagerLocalData::SetIntData(firstReady, 1);
  return true;
}

// As soon as the notice would be due to either kind of player, it is settled which kind this one is.
bool MiniGameNoticeManager::IsNeedEndConversion(int stepsAfterTutorial, int levelNumber) {
  if (!VantorRemoteController::Instance().HaveFetchRemoteConfig()) {
    Log("HaveFetchRemoteConfig is false");
    return false;
  }
  if (Strategy().function_switch != "on" || Strategy().whatsnew_popup.function_switch != "on") return false;
  const Popup_time_strategy& users = Strategy().whatsnew_popup.popup_time_strategy;
  return IsReached(users.customized_user.first_popup_time, stepsAfterTutorial, levelNumber) ||
         IsReached(users.organic_user.first_popup_time, stepsAfterTutorial, levelNumber);
}

void MiniGameNoticeManager::SendEsFirst_Time_Customised() {
  if (ManagerLocalData::GetIntData(customisedReported) == 1) return;
  ManagerLocalData::SetInt(customisedReported, 1);
  InstallSource& source = InstallSource::Get();
  engine::Json values;
  values.Set("GetCustomised", !source.GetMediaSource().empty());
  if (InstallSource::Get().IsNonOrganic()) {
    values.Set("CustomisedInfoFirst", source.GetMaterialName());
    values.Set("CustomisedMediaFirst", source.GetMediaSource());
    values.Set("MatchAdType", source.GetMaterialType());
    values.Set("MatchChapter1", source.GetMatchedMiniGame());
  } else {
    values.Set("CustomisedInfoFirst", "organic");
  }
  values.Set("MinigamesUnlockChapter1", MiniGames::Get().UnlockNumber(0));
  values.Set("MinigamesNoticeChapter1", MiniGames::Get().NoticeNumber(0));
  Reports::Get().Event("First_Time_Customised", values);
}

}  // namespace game
