#pragma once
#include <string>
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

// Completed: all its levels are won, and the next journey hasn't opened yet. None: this game has no journeys.
enum class JourneyStatus { Locked, Open, Completed, None };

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

  // --- its cards and buttons ---
  virtual JourneyStatus Status() { return JourneyStatus::None; }
  virtual std::string Name(int /*journey*/) { return ""; }  // in the player's language
  virtual int SecondsLeft() { return 0; }
  virtual bool HasNext() { return false; }                   // another one will follow
  virtual bool IsOnPhone(int /*journey*/) { return false; }  // nothing of it has to be downloaded
  virtual void Download() {}                                 // what the current one lacks
  // The next one opens if it is due; true when it has.
  virtual bool OpenNext() { return false; }
  virtual void ShowNew(std::string_view /*entrance*/) {}    // tells the player that one has opened
  virtual void ReportNew(std::string_view /*entrance*/) {}  // he knows already
  virtual void OpenMap(std::string_view /*entrance*/) {}    // "from_menu", "from_maingame_result" ...
  virtual bool HasSeenMap() { return false; }               // of the current one
  virtual void Play() {}  // where the player stands; an inserted level that waits comes first
  virtual bool HasInsertedLevel() { return false; }  // one waits
  virtual void EntranceTapped() {}                   // on the way to the map, wherever that begins

  // --- the level ---
  virtual GoalLevel& Level() { return GoalLevel::None(); }
  virtual int CurJourneyId() { return 0; }  // 0 while there is none
  virtual int CurLevel() { return 0; }
  virtual int LevelCount() { return 0; }  // of the current one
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
