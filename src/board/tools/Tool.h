#pragma once
#include <span>
#include <string_view>

#include "base/Task.h"
#include "state/records/RoundStatus.h"

namespace game {

// A tool from the chest. It changes the board at once; the screen then shows what it did, and the round goes
// on when that has been seen.
struct Tool {
  std::string_view name;         // in the configuration and in reports
  std::string_view title, text;  // what its card says, as ids of texts
  std::string_view note;         // what Kip says when it is used for the first time
  int RoundStatus::ToolChestFigures::*timesThisRound;
  // False, and the tool is over, when there is nothing for it on the board.
  bool (*prepare)();
  engine::Task<> (*work)();
  bool asksForBlocks = false;  // the player chooses them, each time with Kip's note

  static std::span<const Tool> All();
  static const Tool* Find(std::string_view name);  // null when there is none

  // Kip's note; the numbers count the hammer's blows.
  void Explain(int blow = 0, int blows = 0) const;
  // The player has touched a block that the hammer may hit.
  static void Choose(int cell);
};

}  // namespace game
