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
  virtual std::optional<Board> FirstBoard() { return {}; }  // none: it began with a new round
  virtual int FirstScore() { return 0; }
  // It begins in mid-round, where the guide ended or a tool was used, with the rows that waited then.
  virtual bool BeginsInMidRound() { return false; }
  virtual std::vector<Row> WaitingRows() { return {}; }

  virtual Row TakeFirstRow() { return {}; }  // with which a round that goes on begins
  struct NextRow {
    Row row;
    bool isFront = false;  // it joins the waiting ones before them
  };
  virtual NextRow TakeRow() { return {}; }
  virtual const Row* PeekFrontRow() { return nullptr; }  // the next one, when it goes to the front

  // What happened in a slide. Where there may be more than one answer, each question takes the next.
  virtual std::optional<Move> MoveOf(int /*step*/) { return {}; }
  virtual float PauseBefore(int /*step*/) { return 1; }  // seconds that the player thought before this slide
  virtual std::optional<int> TakeCellWorth(int /*step*/) { return {}; }  // none: it wasn't recorded
  virtual std::vector<int> IceOf(int /*step*/) { return {}; }
  virtual bool TakeIsShortFirst(int /*step*/) { return false; }  // how a block of three is cut
  virtual BlockColor TakeGoldColor(int /*step*/) { return BlockColor::None; }
  virtual BlockColor TakeSecondGoldColor(int /*step*/) { return BlockColor::None; }
  virtual bool IsSecondChanceTaken(int /*step*/) { return false; }

  virtual bool PlayNext() { return false; }  // a further part of the round follows
};

}  // namespace game
