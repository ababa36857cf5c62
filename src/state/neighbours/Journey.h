#pragma once
#include <string_view>

#include "base/Task.h"
#include "state/neighbours/GoalLevel.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// The milestones on a player's way to the journey, each reported once in the life of an installation.
enum class JourneyUnlockStep {
  GetVTUnlockConfig,
  ShouldUnlock,
  BundleDownloadStart,
  BundleDownloadFinish,
  ShowUnlock,
  VtUpdateAvailable
};

// Completed: all its levels are won, and the next journey hasn't opened yet.
enum class JourneyStatus { Locked, Open, Completed };

// The groups of the experiments with it that the player is in; 0 while one hasn't touched him.
struct JourneyGroups {
  int rules = 0, rows = 0, maps = 0, attempts = 0, scripts = 0, gold = 0;
};

// The journey: levels with a goal on a map, open for some weeks. Between them the player may come to a mini
// game, the inserted level.
class Journey : public Neighbour<Journey> {
 public:
  // --- the way there ---
  virtual engine::Task<> Load() { co_return; }  // at the start; fails by throwing and may be tried again
  virtual void ReportUnlockStep(JourneyUnlockStep) {}
  virtual bool IsOpen() { return false; }
  virtual void CloseWhenOver() {}                      // its days may have passed
  virtual bool OpenFirst() { return false; }           // the guide leads there; false when there is none
  virtual void ShowAfterColdStart() {}                 // what is due when the game opens
  virtual bool TakeOpenedByItself() { return false; }  // something of it was due then; asked for once
  virtual bool IsMapShown() { return false; }
  // The player is back there: whether the map is to open now. It is asked for once.
  virtual bool TakeMapRequest() { return false; }

  virtual void OpenMap(std::string_view /*entrance*/) {}  // "from_menu", "from_maingame_result" ...
  virtual JourneyStatus Status() { return JourneyStatus::Locked; }
  virtual int SecondsLeft() { return 0; }

  // --- the level ---
  virtual GoalLevel& Level() { return GoalLevel::None(); }
  virtual bool IsInInsertedLevel() { return false; }

  // --- what it remembers ---
  virtual int SlidesInLevel() { return 0; }  // the one played now, or last
  virtual int DaysPlayed() { return 0; }
  virtual int LevelsUnlocked() { return 0; }
  virtual int LevelsWon() { return 0; }
  virtual int ActiveJourneys() { return 0; }
  virtual JourneyGroups Groups() { return {}; }
};

}  // namespace game
