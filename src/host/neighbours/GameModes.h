#pragma once
#include <string_view>

#include "state/neighbours/Neighbour.h"

namespace game {

// The milestones on a player's way to the journey, each reported once in the life of an installation.
enum class JourneyUnlockStep { GetVTUnlockConfig = 0, VtUpdateAvailable = 5 };

// The journey: event levels on a map.
class JourneyMode : public Neighbour<JourneyMode> {
 public:
  virtual void SendJourneyUnlockStep(JourneyUnlockStep) {}
  virtual int CurJourneyId() { return 0; }  // 0 while there is none
  virtual int CurLevel() { return 0; }
  virtual bool IsJourneyOpened() { return false; }
  virtual bool IsMapShown() { return false; }
  virtual bool IsInMultiGame() { return false; }  // plays a level that was put in between
};

// The daily challenge.
class DailyMode : public Neighbour<DailyMode> {
 public:
  virtual bool IsOpen() { return false; }
  virtual bool IsUnlocked() { return false; }
  virtual bool IsCalendarShown() { return false; }
  virtual int TesterDifficulty() { return 0; }  // chosen by a tester, from 1; 0: none
  virtual void Open() {}                        // the calendar, or why it is still locked
};

// The mini games.
class MiniGameHub : public Neighbour<MiniGameHub> {
 public:
  virtual bool IsMiniGameUnlocked() { return false; }
  virtual bool IsListShown() { return false; }
  virtual void ShowMiniGameDialog() {}  // the list, or why it is still locked
  virtual void SetOpenType(std::string_view /*entrance*/) {}  // from where the list is opened, for reports
  virtual void PopUpByWarmStart(int /*count*/) {}
  virtual void PopUpByCoolStart(int /*count*/) {}
  virtual void RemoteConfigFetched();  // reads the list of mini games anew
};

}  // namespace game
