#pragma once
#include <vector>

#include "board/rules/Board.h"

// The rules of the game. The player pushes one block along its row as far as there is room. Then everything
// that has nothing below it falls, every full row is cleared, and so on until nothing moves any more. At last
// the whole stack rises by a row and the next one comes in below. When it reaches the tenth row, the round is
// over.
//
// These functions know nothing but the board they are given.
namespace game::rules {

// --- slide ---

// The columns that a block's left end can reach along its row.
struct SlideRange {
  int left = 0, right = 0;
  bool operator==(const SlideRange&) const = default;
};
SlideRange GetSlideRange(const Board& board, const Block& block);
// Every slide that the player could make now.
std::vector<Move> AllSlides(const Board& board);
// Stones never move, however much room they have.
bool CanAnyBlockSlide(const Board& board);
// Whether there is a block at move.cell and nothing in its way.
bool IsWayFree(const Board& board, const Move& move);
// Pushes it. False, and nothing changes, when the way isn't free.
bool Slide(Board& board, const Move& move);

// --- fall ---

struct Fall {
  int rows = 0;  // below 0: it goes down
  int cell = 0;  // where its left end was
  bool operator==(const Fall&) const = default;
};
bool CanAnyBlockFall(const Board& board);
// Lets every block fall as far as it can, the lower ones first, so that those above follow in the same
// breath. A block falls only when there is nothing under its whole length.
std::vector<Fall> DropBlocks(Board& board);
bool DropBlocksUnseen(Board& board);  // the same, when nobody wants to know; true when something fell

// --- clear and score ---

struct Clear {
  int score = 0;
  std::vector<int> rows;        // from the bottom up
  std::vector<Block> specials;  // the special blocks in them, as they were
  int frozen = 0;               // blocks that lost a layer of ice and stay
};
// What blocks are worth now: one cell, and how many times as much a cell of stone.
struct Worth {
  int cell = 1;
  int stone = 4;
};
bool HasFullRow(const Board& board);
// Clears each full row once. Of several rows cleared together each is worth twice the one below it.
Clear ClearFullRows(Board& board, const Worth& worth);
int WorthOf(const Block& block, const Worth& worth);
// Takes the block away, or one layer of its ice. True when it stays.
bool ClearBlock(Board& board, int cell);

// --- rise ---

// The stack moves up one row and the new one comes in below. False, and nothing changes, when the stack
// already reaches the top.
bool Rise(Board& board, const Row& row);
// Whether this row would be full after its rise: blocks of today's lowest row may drop into its gaps.
bool WouldClearAfterRise(const Board& board, const Row& row);

}  // namespace game::rules
