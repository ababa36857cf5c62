#include "board/clears/BoardClears.h"

#include "base/Random.h"
#include "board/clears/ClearBlocksManager.h"
#include "board/model/CurrentBoard.h"
#include "board/modes/GameMode.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/neighbours/RoundReplay.h"
#include "board/rules/SpecialRules.h"
#include "state/GameGlobals.h"
#include "state/records/SpecialKind.h"
#include "state/scores/ScoreManager.h"

using engine::Random;

namespace game {

namespace {

// It rises with the score, but only half a second after a clear: which of two clears in quick succession
// meets the new one hangs on the moment. So a record keeps it.
int WorthOfCell() {
  int step = GameGlobals::SlideStep, worth = ScoreManager::Instance().GetUnitBlockScore();
  if (GameGlobals::IsReplaying) return RoundReplay::Get().GetUnitScore(step).value_or(worth);
  RoundRecorder::Get().AddUnitScore(step, worth);
  return worth;
}

void CountStone(const Block& cleared) {
  if (cleared.special == SpecialKind::Stone) ++GameGlobals::Round.specials.stonesCleared;
}

void Remove(int cell) {
  if (const Block* block = CurrentBoard::GetBlockAt(cell)) CountStone(*block);
  CurrentBoard::RemoveBlockAt(cell);
}

}  // namespace

rules::Clear BoardClears::EliminateFullRows() {
  rules::Worth worth{WorthOfCell(), GameGlobals::StoneScoreTimes};
  rules::Clear clear = rules::ClearFullRows(CurrentBoard::GetBoard(), worth);
  GameGlobals::Round.specials.iceHit += clear.frozen;
  for (const Block& block : clear.specials)
    if (!block.IsFrozen()) CountStone(block);
  ClearBlocksManager::Instance().ClearCombo += static_cast<int>(clear.rows.size());
  // Where nobody collects ice, a thawed block is a plain one.
  if (!GameMode::Current().CollectsIce())
    for (Block& block : clear.specials)
      if (block.special == SpecialKind::Ice && block.IsFrozen()) block.special = SpecialKind::Plain;
  return clear;
}

std::vector<int> BoardClears::ClearTopRow() {
  int row = CurrentBoard::StackHeight() - 1;
  if (row < 0) return {};
  for (int cell = row * Board::columns; cell < (row + 1) * Board::columns; ++cell) Remove(cell);
  return {row};
}

void BoardClears::ClearCellsVariant(const std::vector<int>& cells) {
  for (int cell : cells) Remove(cell);
}

void BoardClears::ClearCells(const std::vector<int>& cells) {
  for (int cell : cells) {
    if (!rules::ClearBlock(CurrentBoard::GetBoard(), cell)) continue;
    CurrentBoard::SetSpecialAt(cell, SpecialKind::Plain);
    ++GameGlobals::Round.specials.iceHit;
  }
}

namespace {

// Where a block of three is cut is left to chance, so that it has to be recorded.
rules::Cut DrawCut() {
  int step = GameGlobals::SlideStep;
  bool isShortFirst = true;
  if (GameGlobals::IsReplaying) {
    isShortFirst = RoundReplay::Get().GetIs3To12(step);
  } else if (!GameGlobals::Round.isDemonstrationOver) {
    isShortFirst = Random::Shared().Int(1, 10) < 6;
  }
  RoundRecorder::Get().AddSpecialBronze(step, isShortFirst);
  return isShortFirst ? rules::Cut::ShortFirst : rules::Cut::LongFirst;
}

// None when there are no blocks.
BlockColor ColorOf(const std::vector<int>& cells) {
  const Block* first = cells.empty() ? nullptr : CurrentBoard::GetBlockAt(cells.front());
  return first ? first->color : BlockColor::None;
}

}  // namespace

BoardClears::BronzeCut BoardClears::SplitBronzeNeighbours(const Block& bronze) {
  Board& board = CurrentBoard::GetBoard();
  BronzeCut result;
  for (int cell : rules::GetNeighboursAboveAndBelow(board, bronze)) {
    const Block* block = board.GetBlockAt(cell);
    if (!block || !rules::CanBeCut(*block)) continue;
    rules::Cut cut = block->length == 3 ? DrawCut() : rules::Cut::ShortFirst;
    auto pieces = rules::CutBlock(board, cell, cut);
    result.newBlocks.insert(result.newBlocks.end(), pieces.begin(), pieces.end());
    result.pairs.push_back({cell, pieces[1].pos});
  }
  return result;
}

BoardClears::GoldTargets BoardClears::FindGoldTargets() {
  auto byColor = rules::GetPlainBlocksByColor(CurrentBoard::GetBoard());
  if (GameGlobals::IsReplaying) {
    auto recorded = [&](BlockColor color) {
      size_t place = static_cast<size_t>(color) - 1;
      return place < byColor.size() ? byColor[place] : std::vector<int>();
    };
    int step = GameGlobals::SlideStep;
    return {recorded(RoundReplay::Get().GetGoldenColor(step)),
            recorded(RoundReplay::Get().GetSecondColor(step))};
  }
  GoldTargets targets;
  for (std::vector<int>& cells : byColor) {
    if (cells.empty()) continue;
    size_t most = targets.most.size();
    if (cells.size() > most || (cells.size() == most && Random::Shared().Int(0, 1) == 1)) {
      targets.second = std::exchange(targets.most, std::move(cells));
    } else if (cells.size() == most || cells.size() > targets.second.size()) {
      targets.second = std::move(cells);
    }
  }
  return targets;
}

BoardClears::GoldClear BoardClears::ClearGoldTargets(const std::vector<int>& cells) {
  RoundRecorder::Get().AddSpecialGold(GameGlobals::SlideStep, ColorOf(cells));
  return ClearColor(cells);
}

BoardClears::GoldClear BoardClears::ClearSecondGoldTargets(const std::vector<int>& cells) {
  RoundRecorder::Get().AddSecondSpecialGold(GameGlobals::SlideStep, ColorOf(cells));
  return ClearColor(cells);
}

BoardClears::GoldClear BoardClears::ClearColor(const std::vector<int>& cells) {
  GoldClear clear;
  if (cells.empty()) return {};
  int unit = WorthOfCell();
  for (int cell : cells) {
    const Block* block = CurrentBoard::GetBlockAt(cell);
    if (!block) continue;
    int worth = block->length * unit;
    if (rules::ClearBlock(CurrentBoard::GetBoard(), cell)) {
      ++clear.frozen;
    } else {
      clear.score += worth;
    }
  }
  return clear;
}

}  // namespace game
