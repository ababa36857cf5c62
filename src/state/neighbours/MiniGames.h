#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"
#include "state/neighbours/Neighbour.h"
#include "state/records/MiniGameType.h"

namespace game {

// How the button looks that leads to them.
enum class MiniGamesButton { Hidden, Locked, CanUnlock, Idle, NotPlayed };

// The mini games: which of them the player may play, and the one that is being played on this board.
class MiniGames : public Neighbour<MiniGames> {
 public:
  // --- the way there ---
  virtual bool IsOpen() { return false; }  // there are any for this player
  virtual bool IsAnyUnlocked() { return false; }
  virtual bool IsFirstUnlocked() { return false; }  // the first of the list
  virtual bool IsUnlocked(MiniGameType) { return false; }
  virtual int UnlockedCount() { return 0; }
  virtual bool HasUnplayed() { return false; }  // one is unlocked that the player hasn't tried
  virtual MiniGamesButton Button() { return MiniGamesButton::Hidden; }
  virtual std::vector<MiniGameType> Types() { return {}; }  // in the order in which they unlock
  virtual std::vector<MiniGameType> TypesInSettings() { return {}; }

  virtual void Open() {}                                     // the list, or why it is still locked
  virtual void OpenedFrom(std::string_view /*entrance*/) {}  // for reports
  virtual bool IsListShown() { return false; }
  // The player is back on the main board: whether the list, or the settings, were to open there, once.
  virtual bool TakeListRequest() { return false; }
  virtual bool TakeSettingsRequest() { return false; }
  virtual void Enter(MiniGameType) {}  // what is missing is downloaded first
  // The player waits where a game that has arrived may begin by itself, or does so no longer.
  virtual void WaitHere(bool /*isWaiting*/) {}
  // A download has brought this group: the player may be told of it where he plays now.
  virtual bool IsArrivalNews(std::string_view /*group*/) { return true; }
  virtual bool IsHere(MiniGameType) { return true; }  // nothing of it has to be downloaded
  virtual bool IsOnItsWay(MiniGameType) { return false; }
  virtual float Arrived(MiniGameType) { return 0; }  // the part of it that has, up to 1
  virtual void OpenedWarm(int /*times*/) {}
  virtual void OpenedCold(int /*times*/) {}
  // In the main game, where the player is told of them now and then.
  virtual void RoundBegins() {}
  virtual void SlideIsOver() {}

  // --- what unlocks them: a score, or cleared rows ---
  struct NextUnlock {
    std::string game;  // "" when all are open
    int missing = 0;
  };
  virtual NextUnlock FindNextUnlock(int /*rows*/, int /*score*/) { return {}; }
  virtual bool IsFirstNoticeDue(int /*rows*/, int /*score*/) { return false; }
  virtual int NoticeNumber(int /*index*/) { return 0; }  // announced from here
  virtual int UnlockNumber(int /*index*/) { return 0; }  // and open from here
  virtual void ScoreReached(int /*score*/) {}
  virtual void MoveToFront(MiniGameType) {}  // the player came for this one
  virtual void ConfigChanged() {}

  // --- the player's favourite ---
  virtual void ReportFavourite() {}
  virtual void ChangeFavourite() {}

  // --- the one that is played ---
  virtual void Begin() {}  // its levels and figures are read
  // With a lever: the board to begin with, as a saved board; null when it begins empty.
  virtual engine::Json FirstBoard() { return {}; }
  // In depth: the level's rows go to the rows that wait.
  virtual void PrepareRows() {}
  virtual bool IsTimeUp() { return false; }
  virtual bool IsWon() { return false; }  // enough rows are cleared
  virtual void Won() {}
  virtual void Lost() {}
  virtual void WhenTimeIsUp(std::function<void()> /*action*/) {}
};

}  // namespace game
