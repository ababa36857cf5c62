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
  virtual void AddReadyBlocks(const std::vector<Row>& /*rows*/) {}

  // Each row that joins the waiting ones: at the front AddIsNextClearBlocks(true) and AddNextClearBlocks, at
  // the end AddIsNextClearBlocks(false) and AddNextBlocks. The rows with which a continued round begins are
  // told by AddNextBlocks alone.
  virtual void AddIsNextClearBlocks(bool /*isFront*/) {}
  virtual void AddNextClearBlocks(const Row& /*row*/) {}
  virtual void AddNextBlocks(const Row& /*row*/) {}
  // A row that had been told already has changed while it waited.
  virtual void ChangeRow(const Row& /*from*/, const Row& /*to*/) {}

  virtual void AddUnitScore(int /*step*/, int /*worth*/) {}  // of a cell, at each clear
  virtual void AddIcePosition(int /*step*/, const std::vector<int>& /*cells*/) {}
  virtual void AddSpecialBronze(int /*step*/, bool /*is3To12*/) {}
  virtual void AddSpecialGold(int /*step*/, BlockColor /*color*/) {}
  virtual void AddSecondSpecialGold(int /*step*/, BlockColor /*color*/) {}
  virtual void AddSecondChance(int /*step*/) {}  // the player took it after this slide

  virtual void Save(bool /*isGameOver*/) {}
};

}  // namespace game
