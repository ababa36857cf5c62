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
  // Switched on in general: rows are made when the board has settled.
  virtual bool IsStrategyOpen() { return false; }
  virtual bool IsUsingStrategy() { return false; }  // and for this round
  // The weapon that makes the next row; none when it comes by chance.
  virtual std::optional<std::string> GetWeaponName() { return {}; }

  // --- weapons, which make a row for the lowest one on the board ---
  virtual void NewGame() {}
  virtual void GameOver() {}
  virtual bool IsCanUseWeapon() { return false; }
  virtual void AddCd() {}
  virtual Row GenerateBlocks(const Row& /*bottomRow*/, std::string_view /*weaponName*/) { return {}; }
  virtual void AddCurUpBlocksLineCount() {}
  virtual void EliminateEnd(const std::vector<int>& /*rows*/) {}

  // --- help near the top, and prepared fragments ---
  // May raise the chance of a helping row; true when it did.
  virtual bool GetRescueFit1ProbabilityAdjust(int /*timesUsed*/, int /*rowsToTop*/, double& /*probability*/) {
    return false;
  }
  virtual bool IsCanFitBreakFragment() { return false; }
  virtual std::optional<Row> GetInsertFragmentLine() { return {}; }
};

}  // namespace game
