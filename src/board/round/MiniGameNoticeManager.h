#pragma once
#include <string>
#include <string_view>

#include "app/Singleton.h"
#include "host/beans/MiniGameList.h"
#include "state/store/StoredValue.h"

namespace game {

// Tells the player of the mini games: once after so many slides or at some level, later at every so many
// starts of the game or of a round, a few times a day at most. A notice that is due comes with the next
// slide.
class MiniGameNoticeManager : public Singleton<MiniGameNoticeManager> {
 public:
  MiniGameNoticeManager();

  void PopUpByCoolStart(int times);
  void PopUpByWarmStart(int times);
  void PopUpByRoundStart(int times);
  void CountRoundStart();

  void DealWithMiniGameNotice();  // after each slide

  // What made the last notice due, for its report: the kind of start, and at how many of them.
  const std::string& DialogEntrance() const { return _dialogEntrance; }
  int EachNumber() const { return _eachNumber; }
  int GetCurDailyMaxTimes() const;
  First_popup_time GetCurStepAfterTutorialAndNumLevel() const;
  void VtRemoteCallback();

 private:
  StoredValue<int> _roundStarts{"ROUND_START_TIMES", 0, Belongs::ToMainGame};
  StoredValue<int> _isFirstShown{"minigame_notice_first_pop_up", 0, Belongs::ToMainGame};
  StoredValue<int> _isFirstDue{"minigame_notice_ready_pop_up", 0, Belongs::ToMainGame};
  StoredValue<int> _isPlayerReported{"First_Time_Customised"};
  bool _isNeedPopUp = false;
  std::string _dialogEntrance;
  int _eachNumber = 0;

  static const UserConifg& CurrentUser();
  void PopUpByStart(int times, int interval, std::string_view entrance);
  bool VerifyOtherPopUpLegal() const;
  // Reports what kind of player this is as soon as that matters. True when the first notice is due.
  bool SettleFirstNotice(int stepsAfterTutorial, int levelNumber);
  static bool IsNeedEndConversion(int stepsAfterTutorial, int levelNumber);
  void SendEsFirst_Time_Customised();
  static void ShowNotice();
  void ShowFirstNotice();
};

}  // namespace game
