#pragma once
#include <optional>

#include "board/rules/Block.h"

namespace game {

// The board that the demonstration prepares: its rows, and the one slide that it lets through.
class DemonstrationRows {
 public:
  static Row At(int place);            // from 0, in the order in which they rise
  static std::optional<Move> Slide();  // none when no bronze block waits for it
};

}  // namespace game
