#pragma once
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
  virtual bool IsUnlocked() { return false; }  // the player has come far enough
  virtual void FirstUnlocked() {}
  virtual void Open() {}  // the calendar, or why it is still locked
  virtual void OpenIntroduction(bool /*isFirstUnlock*/) {}
  virtual bool IsCalendarShown() { return false; }

  // --- the level ---
  virtual bool IsPlaying() { return false; }
  virtual bool IsGuideVariant() { return false; }  // levels that belong to the guide
  virtual GoalLevel& Level() { return GoalLevel::None(); }
  virtual int CurLevelId() { return 0; }
  virtual int TesterDifficulty() { return 0; }  // chosen by a tester, from 1; 0: none
  virtual void CollectedInGuide() {}
  virtual void PlayStoneSound() {}  // the next press on a stone may sound again

  // --- what it remembers ---
  virtual void DropOldData() {}
  virtual void LoadCalendar() {}
  virtual int LevelsPlayed() { return 0; }
  virtual int DaysPlayed() { return 0; }
  virtual void AdPaid(double /*revenue*/) {}  // an ad after one of its levels
};

}  // namespace game
