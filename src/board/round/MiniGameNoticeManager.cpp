#include "board/round/MiniGameNoticeManager.h"

#include "base/DateTime.h"
#include "board/Requests.h"
#include "board/model/CurrentBoard.h"
#include "host/PlatformBridge.h"
#include "host/VantorRemoteController.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/InstallSource.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"
#include "state/store/DayCounter.h"

namespace game {

namespace {

DayCounter Shown() {
  return {"minigame_notice_pop_up_date", DayCounter::millis, "minigame_notice_daily_pop_up_times",
          Belongs::ToMainGame};
}

const MiniGameListStrategy& Strategy() { return *VantorConfig::Instance().GetMiniGameListStrategy(); }

void Log(std::string_view text) { LogHelper::Log(fmt::format("MiniGameNoticeManager---------{}", text)); }

}  // namespace

MiniGameNoticeManager::MiniGameNoticeManager() {
  for (StoredValue<int>* value : {&_roundStarts, &_isFirstShown, &_isFirstDue, &_isPlayerReported})
    value->Load();
}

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
  _roundStarts.Add(1);
  PopUpByRoundStart(_roundStarts);
}

void MiniGameNoticeManager::PopUpByStart(int times, int interval, std::string_view entrance) {
  if (!VerifyOtherPopUpLegal()) return;
  _isNeedPopUp = interval > 0 && times > 0 && times % interval == 0;
  if (!_isNeedPopUp) return;
  _eachNumber = interval;
  _dialogEntrance = entrance;
  Log(fmt::format("PopUpBy{} is true", entrance.substr(std::string_view("EachNum").size())));
}

bool MiniGameNoticeManager::VerifyOtherPopUpLegal() const {
  if (_isFirstShown == 0) return false;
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
  if (status.slides == 1 && _isFirstDue == 1) ShowFirstNotice();
  bool isFirst = SettleFirstNotice(PlayerProfile::AfterGuideSlideNumber(), status.level);
  if (CurrentBoard::IsFull()) {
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
  _isFirstShown.Set(1);
  _isFirstDue.Set(0);
}

namespace {

bool IsReached(const First_popup_time& when, int steps, int level) {
  if (when.steps_after_tutorial != -1) return steps >= when.steps_after_tutorial;
  return when.num_level != -1 && level >= when.num_level;
}

}  // namespace

bool MiniGameNoticeManager::SettleFirstNotice(int stepsAfterTutorial, int levelNumber) {
  if (_isFirstShown != 0 || !IsNeedEndConversion(stepsAfterTutorial, levelNumber)) return false;
  SendEsFirst_Time_Customised();
  InstallSource::Get().CompleteConversion();
  if (!IsReached(CurrentUser().first_popup_time, stepsAfterTutorial, levelNumber)) return false;
  _isFirstDue.Set(1);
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
  if (_isPlayerReported == 1) return;
  _isPlayerReported.Set(1);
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
