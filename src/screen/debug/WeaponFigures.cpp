#include "screen/debug/WeaponFigures.h"

#include <fmt/format.h>

#include "board/rows/WaitingRows.h"
#include "buses/Announce.h"
#include "canvas/Label.h"

namespace game {

void WeaponFigures::Started() {
  On<BoardWeighed>(Owner(), [this](const BoardWeighed& board) {
    _board = board;
    Say();
  });
  On<WeaponUsed>(Owner(), [this](const WeaponUsed& uses) {
    _used = uses.thisRound;
    Say();
  });
  On<WeaponSolved>(Owner(), [this](const WeaponSolved& solved) {
    _solved = solved.thisRound;
    Say();
  });
  On<WeaponTestBegan>(Owner(), [this] { Reset(); });
  Reset();
}

bool WeaponFigures::Operate(std::string_view operation, std::string_view weapon) {
  if (operation != "weapon") return false;
  WaitingRows::Instance().PutWeaponRow(weapon);
  return true;
}

void WeaponFigures::Reset() {
  _board = {};
  _used = _solved = 0;
  Say();
}

void WeaponFigures::Say() {
  auto label = Owner().Get<engine::Label>();
  if (!label) return;
  const BoardSimulator::Findings& found = _board.found;
  label->Say(fmt::format(
      "HintCount：{}\nHint2Count：{}\nWeaponCount：{}\nSolveCount：{}\nBlankRate:{}%\n1*1Rate:{}%\n"
      "ReduceLineCount:{}\nMaxReduceLines:{}\nCurComplexity:{}",
      found.blocksWithClears, found.clearedRows, _used, _solved, found.emptyRatio * 100,
      found.singleRatio * 100, found.blocksWithDrops, found.largestDrop, _board.complexity));
}

}  // namespace game
