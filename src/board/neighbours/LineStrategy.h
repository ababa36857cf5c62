#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "board/rules/Block.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// Whoever shapes the rising rows to make the round easier or harder. Without one all rows come by chance.
class LineStrategy : public Neighbour<LineStrategy> {
 public:
  // --- the script of the round ---
  virtual void GameStart(bool /*isContinue*/) {}
  virtual bool IsOn() { return false; }           // for this player: rows are made when the board has settled
  virtual bool IsOnThisRound() { return false; }  // and it shapes them
  // The weapon that makes the next row; none when it comes by chance.
  virtual std::optional<std::string> ChooseWeapon() { return {}; }

  // --- weapons, which make a row for the lowest one on the board; one may be tried out on some players ---
  virtual void NewGame() {}
  virtual void GameOver() {}
  virtual bool MayTryWeapon() { return false; }
  virtual void RowCameByChance() {}  // instead
  virtual Row MakeRow(const Row& /*bottomRow*/, std::string_view /*weapon; "": the tried one*/) { return {}; }
  virtual void RowRose() {}
  virtual void RowsCleared(const std::vector<int>& /*rows*/) {}

  // --- help near the top, and prepared fragments ---
  // May raise the chance of a helping row; true when it did.
  virtual bool RaiseHelpChance(int /*timesUsed*/, int /*rowsToTop*/, double& /*chance*/) { return false; }
  virtual bool MayHelpBreakFragment() { return false; }  // a helping row may come between a fragment's rows
  virtual std::optional<Row> TakeFragmentRow() { return {}; }
};

}  // namespace game
