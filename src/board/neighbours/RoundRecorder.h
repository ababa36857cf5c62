#pragma once
#include <vector>

#include "board/rules/Board.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// Takes down everything in a round that was left to chance or to the player, so that it can be played again.
// Steps are the slides of the round, counted from 1.
class RoundRecorder : public Neighbour<RoundRecorder> {
 public:
  virtual void Init(const Board* /*board*/, int /*score*/) {}  // a new round has no board yet
  virtual void Slide(int /*step*/, const Move& /*move*/) {}
  // The rows that wait when a record begins in mid-round.
  virtual void AddWaitingRows(const std::vector<Row>& /*rows*/) {}

  virtual void AddFirstRow(const Row& /*row*/) {}  // with which a round that goes on begins
  // Each further row that joins the waiting ones, before or behind them.
  virtual void AddFrontRow(const Row& /*row*/) {}
  virtual void AddBackRow(const Row& /*row*/) {}
  // A row that had been told already has changed while it waited.
  virtual void ChangeRow(const Row& /*from*/, const Row& /*to*/) {}

  virtual void AddCellWorth(int /*step*/, int /*worth*/) {}  // at each clear
  virtual void AddIce(int /*step*/, const std::vector<int>& /*cells*/) {}
  virtual void AddCut(int /*step*/, bool /*isShortFirst*/) {}  // of a block of three
  virtual void AddGold(int /*step*/, BlockColor /*color*/) {}
  virtual void AddSecondGold(int /*step*/, BlockColor /*color*/) {}
  virtual void AddSecondChance(int /*step*/) {}  // the player took it after this slide

  virtual void Save(bool /*isGameOver*/) {}
};

}  // namespace game
