#pragma once
#include <string>
#include <string_view>

#include "app/Singleton.h"
#include "host/beans/MiniGameList.h"

namespace game {

// Tells the player of the mini games: once after so many slides or at some level, later at every so many
// starts of the game or of a round, a few times a day at most. A notice that is due comes with the next
// slide.
class MiniGameNoticeManager : public Singleton<MiniGameNoticeManager> {
 public:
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
  bool _isNeedPopUp = false;
  std::string _dialogEntrance;
  int _eachNumber = 0;

  static const UserConifg& CurrentUser();
  void PopUpByStart(int times, int interval, std::string_view entrance);
  static bool VerifyOtherPopUpLegal();
  static bool IsNeedFirstPopUp(int stepsAfterTutorial, int levelNumber);
  static bool IsNeedEndConversion(int stepsAfterTutorial, int levelNumber);
  static void SendEsFirst_Time_Customised();
  static void ShowNotice();
  static void ShowFirstNotice();
};

}  // namespace game
