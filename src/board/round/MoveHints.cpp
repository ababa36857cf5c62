#include "board/round/MoveHints.h"

#include "board/model/CurrentBoard.h"
#include "board/model/Demonstration.h"
#include "board/modes/GameMode.h"
#include "board/neighbours/BoardScreen.h"
#include "board/rules/BoardSimulator.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/Reports.h"
#include "state/player/PlayerSwitches.h"

namespace game {

namespace {
constexpr double patience = 10;  // seconds
}

bool MoveHints::MayShowTip() {
  return GameMode::Current().HelpsPlayer() && !GameGlobals::HasRoundEnded && !GameGlobals::HintSuspended &&
         !Demonstration::Current().isRunning;
}

void MoveHints::TimePasses(double seconds) {
  if (!MayShowTip() || GameGlobals::IsHomeMainPageShowing) return;  // nobody would see it
  bool isShowing = BoardEffects::Current().IsShowingClearTip();
  if (!PlayerSwitches::AreHintsOn() && isShowing) WaitAnew();
  if (PlayerProfile::IsInGuide() || isShowing) return;
  _waited += seconds;
  if (PlayerSwitches::AreHintsOn() && _waited >= patience) ShowTip();
}

void MoveHints::ShowTip() {
  _waited = 0;
  const Board& board = CurrentBoard::GetBoard();
  std::optional<Move> move = BoardSimulator::FindHint(board);
  if (!move) {
    LogHelper::Log("未找到操作提示！");
    return WaitAnew();
  }
  lastHintedCell = move->cell;
  LogHelper::LogFormat("操作提示：{}移动{}", move->cell, move->dx);
  BoardScreen::Current().ShowClearTip(*move, BoardSimulator::GoldClearedBy(*move, board));
  RoundStatus& status = GameGlobals::Round;
  if (++status.hints == 1)
    Reports::Get().Event("FirstHint", engine::Json::Object({{"EliminateNum", status.clearedRows}}));
}

void MoveHints::PlayerHasSlid(int cell) {
  if (std::exchange(lastHintedCell, -1) != cell) return;
  ++GameGlobals::Round.followedHints;
  LogHelper::Log("Move the hinted block.");
}

void MoveHints::WaitAnew() {
  _waited = 0;
  BoardEffects::Current().HideClearTip();
}

void MoveHints::ShowSoon() { _waited = patience; }

}  // namespace game
