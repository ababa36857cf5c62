#pragma once
#include <optional>

#include "board/clears/BoardClears.h"
#include "board/clears/Obstacles.h"
#include "board/model/BoardTables.h"
#include "board/model/CurrentBoard.h"
#include "board/rows/RowGeneration.h"
#include "board/rows/RowSpecials.h"

namespace game {

// The board of the running round, under one name for everybody. What it can do stands by subject:
//
//   CurrentBoard   what lies where, how it is saved
//   BoardTables    the numbers by which it is tuned
//   RowGeneration  the rows that rise, and RowSpecials the bronze and gold in them
//   BoardClears    what goes when a row is full
//   Obstacles      ice and stones
class BoardModel : public CurrentBoard,
                   public BoardTables,
                   public RowGeneration,
                   public RowSpecials,
                   public BoardClears,
                   public Obstacles {
 public:
  // The tables are loaded and the board is empty: the first round may begin.
  static void LoadTables();
  static void Reset();  // an empty board for a new round

  static std::optional<Move> FindClearHint();  // a move for somebody who is stuck
  static float BoardComplexity();              // how hard the board is, from 0 to 115
  static int GoldHitCell(const Move& move);    // a gold block that the move would clear, or -1
};

}  // namespace game
