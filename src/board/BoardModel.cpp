#include "board/BoardModel.h"

#include "app/Messenger.h"
#include "app/Resets.h"
#include "board/fragments/Fragments.h"
#include "board/rows/GoldShare.h"
#include "board/rules/BoardSimulator.h"
#include "state/GameGlobals.h"

namespace game {

namespace {

void ForgetEverything() {
  BoardModel::Reset();
  BoardModel::ResetTables();
  BoardModel::ResetRows();
  GoldShare::Reset();
}

}  // namespace

void BoardModel::LoadTables() {
  Resets::Add(&ForgetEverything);
  BoardTables::LoadTables();
  Fragments::LoadData();
  Reset();
}

void BoardModel::Reset() {
  CurrentBoard::Reset();
  ResetObstacles();
}

std::optional<Move> BoardModel::FindClearHint() { return BoardSimulator::FindHint(GetBoard()); }

float BoardModel::BoardComplexity() {
  BoardSimulator::Findings found = BoardSimulator::Explore(GetBoard());
  int score = BoardSimulator::BoardScore(found);
  Messenger::Broadcast(GameGlobals::RefreshHintCount, found.blocksWithClears);
  Messenger::Broadcast(GameGlobals::RefreshHint2Count, found.clearedRows);
  Messenger::Broadcast(GameGlobals::RefreshBlankBlockRate, found.emptyRatio);
  Messenger::Broadcast(GameGlobals::OneBlockRate, found.singleRatio);
  Messenger::Broadcast(GameGlobals::ReduceLineWithoutEliminate, found.blocksWithDrops);
  Messenger::Broadcast(GameGlobals::MaxReduceLines, found.largestDrop);
  Messenger::Broadcast(GameGlobals::RefreshCurComplexity, score);
  return static_cast<float>(score);
}

int BoardModel::GoldHitCell(const Move& move) {
  return HasGoldBlock() ? BoardSimulator::GoldHitCell(GetBoard(), move) : -1;
}

}  // namespace game
