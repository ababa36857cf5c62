#pragma once
#include <optional>
#include <vector>

#include "base/Task.h"
#include "board/rules/Board.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// A recorded round that is being played again (GameGlobals::IsReplaying): the board asks it wherever it would
// leave something to chance or wait for a finger.
class RoundReplay : public Neighbour<RoundReplay> {
 public:
  virtual std::optional<Board> GetOriginBlocks() { return {}; }  // none: it began with a new round
  virtual int GetOriginScore() { return 0; }
  // It begins in mid-round, where the guide ended or a tool was used, with the rows that waited then.
  virtual bool IsGameHaveGuide() { return false; }
  virtual std::vector<Row> GetCacheBlocks() { return {}; }

  // The next recorded row: whether it goes to the front of the waiting ones, and itself from one list or the
  // other.
  virtual bool GetIsClear() { return false; }
  virtual Row GetCanClearBlocks() { return {}; }
  virtual Row GetNextBlocks() { return {}; }
  // A look at the next row without taking it, when it goes to the front; null otherwise.
  virtual const Row* PeekCanClearBlocks() { return nullptr; }

  virtual std::optional<Move> GetMoveData(int /*step*/) { return {}; }
  virtual float GetWaitTime(int /*step*/) { return 1; }  // seconds that the player thought before this slide
  // What a cell is worth in the next clear.
  virtual std::optional<int> GetUnitScore(int /*step*/) { return {}; }
  virtual std::vector<int> GetIcesList(int /*step*/) { return {}; }
  virtual bool GetIs3To12(int /*step*/) { return false; }
  virtual BlockColor GetGoldenColor(int /*step*/) { return BlockColor::None; }
  virtual BlockColor GetSecondColor(int /*step*/) { return BlockColor::None; }
  virtual bool IsSecondChanceTaken(int /*step*/) { return false; }

  virtual bool PlayNext() { return false; }  // a further part of the round follows
};

}  // namespace game
