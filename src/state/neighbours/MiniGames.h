#pragma once
#include <functional>
#include <string_view>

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
  virtual bool IsFirstUnlocked() { return false; }  // the first of the list
  virtual MiniGamesButton Button() { return MiniGamesButton::Hidden; }

  virtual void Open() {}                                     // the list, or why it is still locked
  virtual void OpenedFrom(std::string_view /*entrance*/) {}  // for reports
  virtual bool IsListShown() { return false; }
  // The player is back on the main board: whether the list, or the settings, were to open there, once.
  virtual bool TakeListRequest() { return false; }
  virtual bool TakeSettingsRequest() { return false; }
  virtual void Enter(MiniGameType) {}  // what is missing is downloaded first
  virtual void OpenedWarm(int /*times*/) {}
  virtual void OpenedCold(int /*times*/) {}
  // In the main game, where the player is told of them now and then.
  virtual void RoundBegins() {}
  virtual void SlideIsOver() {}

  virtual void ScoreReached(int /*score*/) {}  // it may unlock some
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
