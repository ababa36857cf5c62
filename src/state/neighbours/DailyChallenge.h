#pragma once
#include <string_view>

#include "base/Task.h"
#include "state/neighbours/GoalLevel.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// A new level every day, with a calendar. It is played on the main game's board but must not touch the main
// game's progress.
class DailyChallenge : public Neighbour<DailyChallenge> {
 public:
  // --- the way there ---
  virtual engine::Task<> Load() { co_return; }  // at the start; fails by throwing and may be tried again
  virtual bool IsOpen() { return false; }
  virtual bool IsUnlocked() { return false; }         // the player has come far enough
  virtual bool HasNews() { return false; }            // a red point leads there
  virtual void Open() {}                              // the calendar, or why it is still locked
  virtual bool IsIntroductionDue() { return false; }  // come far enough, and not introduced yet
  virtual void OpenIntroduction(bool /*isFromHome*/) {}
  virtual bool IsCalendarShown() { return false; }

  // --- the level ---
  virtual GoalLevel& Level() { return GoalLevel::None(); }
  virtual int CurLevelId() { return 0; }

  // --- what it remembers ---
  virtual void DropOldData() {}
  virtual void LoadCalendar() {}
  virtual int LevelsPlayed() { return 0; }
  virtual int DaysPlayed() { return 0; }
  virtual int Group() { return 0; }  // of the experiment with its rules; 0: it hasn't touched the player
  virtual void AdPaid(double /*revenue*/) {}  // an ad after one of its levels
};

}  // namespace game
