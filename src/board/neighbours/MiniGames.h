#pragma once
#include <functional>
#include <optional>
#include <string>

#include "board/rules/Board.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// The mini games that are played on this board.
class MiniGames : public Neighbour<MiniGames> {
 public:
  virtual std::string CurMiniGameType() { return ""; }
  virtual void SendLikeMiniGame() {}  // reports which one the player prefers
  virtual void ChangeLike() {}
  virtual int GetFirstNoticeNumber() { return 0; }  // cleared rows until the first one is announced
  virtual int GetFirstUnlockNumber() { return 0; }  // and until it opens

  // Those with a lever.
  virtual void Init() {}
  virtual std::optional<Board> GetBlocksData() { return {}; }  // the board to begin with

  // The one in depth: a level board against the clock.
  virtual void InitData() {}
  virtual void SetBLockDicToReady() {}
  virtual bool IsGameOver() { return false; }  // the time is up
  virtual bool IsGameWin() { return false; }   // enough rows are cleared
  virtual void GameEnd() {}
  virtual void GameWin() {}
  virtual void OnCountDownComplete(std::function<void()> /*timeIsUp*/) {}
};

}  // namespace game
