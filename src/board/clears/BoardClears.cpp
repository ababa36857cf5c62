#include "board/clears/BoardClears.h"

#include "board/model/PlayedRound.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/neighbours/RoundReplay.h"
#include "board/rules/SpecialRules.h"
#include "state/records/RoundStatus.h"
#include "state/records/SpecialKind.h"

namespace game {

namespace {

// It rises with the score, but only half a second after a clear: which of two clears in quick succession
// meets the new one hangs on the moment. So a record keeps it.
int Recorded(const PlayedRound& round, int worthOfCell) {
  if (round.isReplaying) return RoundReplay::Get().TakeCellWorth(round.step).value_or(worthOfCell);
  RoundRecorder::Get().AddCellWorth(round.step, worthOfCell);
  return worthOfCell;
}

void CountStone(const Block& cleared, RoundStatus& counts) {
  if (cleared.special == SpecialKind::Stone) ++counts.specials.stonesCleared;
}

void Remove(const PlayedRound& round, int cell) {
  if (const Block* block = round.board.GetBlockAt(cell)) CountStone(*block, round.counts);
  round.board.Take(cell);
}

}  // namespace

rules::Clear BoardClears::ClearFullRows(const PlayedRound& round, rules::Worth worth) {
  worth.cell = Recorded(round, worth.cell);
  rules::Clear clear = rules::ClearFullRows(round.board, worth);
  round.counts.specials.iceHit += clear.frozen;
  for (const Block& block : clear.specials)
    if (!block.IsFrozen()) CountStone(block, round.counts);
  return clear;
}

void BoardClears::ForgetThawedIce(std::vector<Block>& cleared) {
  for (Block& block : cleared)
    if (block.special == SpecialKind::Ice && block.IsFrozen()) block.special = SpecialKind::Plain;
}

std::vector<int> BoardClears::ClearTopRow(const PlayedRound& round) {
  int row = round.board.StackHeight() - 1;
  if (row < 0) return {};
  for (int cell = row * Board::columns; cell < (row + 1) * Board::columns; ++cell) Remove(round, cell);
  return {row};
}

void BoardClears::RemoveCells(const PlayedRound& round, const std::vector<int>& cells) {
  for (int cell : cells) Remove(round, cell);
}

void BoardClears::HitCells(const PlayedRound& round, const std::vector<int>& cells) {
  for (int cell : cells) {
    if (!rules::ClearBlock(round.board, cell)) continue;
    round.board.GetBlockAt(cell)->special = SpecialKind::Plain;
    ++round.counts.specials.iceHit;
  }
}

namespace {

// Where a block of three is cut is left to chance, so that it has to be recorded.
rules::Cut DrawCut(const PlayedRound& round) {
  bool isShortFirst = true;
  if (round.isReplaying) {
    isShortFirst = RoundReplay::Get().TakeIsShortFirst(round.step);
  } else if (!round.counts.isDemonstrationOver) {
    isShortFirst = round.random.Int(1, 10) < 6;
  }
  RoundRecorder::Get().AddCut(round.step, isShortFirst);
  return isShortFirst ? rules::Cut::ShortFirst : rules::Cut::LongFirst;
}

// None when there are no blocks.
BlockColor ColorOf(const Board& board, const std::vector<int>& cells) {
  const Block* first = cells.empty() ? nullptr : board.GetBlockAt(cells.front());
  return first ? first->color : BlockColor::None;
}

BoardClears::GoldClear ClearColor(const PlayedRound& round, const std::vector<int>& cells, int worthOfCell) {
  BoardClears::GoldClear clear;
  if (cells.empty()) return clear;
  int unit = Recorded(round, worthOfCell);
  for (int cell : cells) {
    const Block* block = round.board.GetBlockAt(cell);
    if (!block) continue;
    int worth = block->length * unit;
    if (rules::ClearBlock(round.board, cell)) {
      ++clear.frozen;
    } else {
      clear.score += worth;
    }
  }
  return clear;
}

}  // namespace

BoardClears::BronzeCut BoardClears::SplitBronzeNeighbours(const PlayedRound& round, const Block& bronze) {
  Board& board = round.board;
  BronzeCut result;
  for (int cell : rules::GetNeighboursAboveAndBelow(board, bronze)) {
    const Block* block = board.GetBlockAt(cell);
    if (!block || !rules::CanBeCut(*block)) continue;
    rules::Cut cut = block->length == 3 ? DrawCut(round) : rules::Cut::ShortFirst;
    auto pieces = rules::CutBlock(board, cell, cut);
    result.newBlocks.insert(result.newBlocks.end(), pieces.begin(), pieces.end());
    result.pairs.push_back({cell, pieces[1].pos});
  }
  return result;
}

BoardClears::GoldTargets BoardClears::FindGoldTargets(const PlayedRound& round) {
  auto byColor = rules::GetPlainBlocksByColor(round.board);
  if (round.isReplaying) {
    auto recorded = [&](BlockColor color) {
      size_t place = static_cast<size_t>(color) - 1;
      return place < byColor.size() ? byColor[place] : std::vector<int>();
    };
    return {recorded(RoundReplay::Get().TakeGoldColor(round.step)),
            recorded(RoundReplay::Get().TakeSecondGoldColor(round.step))};
  }
  GoldTargets targets;
  for (std::vector<int>& cells : byColor) {
    if (cells.empty()) continue;
    size_t most = targets.most.size();
    if (cells.size() > most || (cells.size() == most && round.random.Int(0, 1) == 1)) {
      targets.second = std::exchange(targets.most, std::move(cells));
    } else if (cells.size() == most || cells.size() > targets.second.size()) {
      targets.second = std::move(cells);
    }
  }
  return targets;
}

BoardClears::GoldClear BoardClears::ClearGoldTargets(const PlayedRound& round, const std::vector<int>& cells,
                                                     int worthOfCell) {
  RoundRecorder::Get().AddGold(round.step, ColorOf(round.board, cells));
  return ClearColor(round, cells, worthOfCell);
}

BoardClears::GoldClear BoardClears::ClearSecondGoldTargets(const PlayedRound& round,
                                                           const std::vector<int>& cells, int worthOfCell) {
  RoundRecorder::Get().AddSecondGold(round.step, ColorOf(round.board, cells));
  return ClearColor(round, cells, worthOfCell);
}

}  // namespace game
