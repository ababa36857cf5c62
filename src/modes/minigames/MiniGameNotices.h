#pragma once
#include <string>
#include <string_view>

#include "modes/minigames/MiniGamePlan.h"
#include "state/store/StoredValue.h"

namespace game {

// Tells the player of the mini games: once after so many slides or at some level, later at every so many
// starts of the game or of a round, a few times a day at most. A notice that is due comes with the next
// slide.
class MiniGameNotices {
 public:
  void OpenedCold(int times);
  void OpenedWarm(int times);
  void RoundBegins();
  void SlideIsOver();

  // What made the last notice due, for its report: the kind of start, and at every how many of them.
  const std::string& Cause() const { return _cause; }
  int Interval() const { return _interval; }
  static const MiniGamePlan::Notices& Plan();  // for this kind of player

 private:
  void Started(int times, int interval, std::string_view cause);
  bool MayCome() const;
  // Reports what kind of player this is as soon as that matters. True when the first notice is due.
  bool SettleFirst(int slides, int level);
  void ReportPlayer();
  void ShowFirst();

  StoredValue<int> _roundStarts{"ROUND_START_TIMES", 0, Belongs::ToMainGame};
  StoredValue<int> _isFirstShown{"minigame_notice_first_pop_up", 0, Belongs::ToMainGame};
  StoredValue<int> _isFirstDue{"minigame_notice_ready_pop_up", 0, Belongs::ToMainGame};
  StoredValue<int> _isPlayerReported{"First_Time_Customised"};
  bool _isDue = false;
  std::string _cause;
  int _interval = 0;
};

}  // namespace game
