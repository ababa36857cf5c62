#pragma once
#include <string_view>

#include "base/Answer.h"
#include "board/Requests.h"
#include "screen/effects/BlockEffect.h"

namespace game {

// Kip's short notes on blocks that a player meets for the first time. The answer goes with the tap that
// closes the note.
class BlockTips : public BlockEffect {
 public:
  void Show(const ExplainIce& ice, engine::Answer closed);
  void Show(const ExplainBronze& bronze, engine::Answer closed);
  void Show(const ExplainStone& stone, engine::Answer closed);
  void Explain(int cell, std::string_view words, engine::Answer closed);
};

}  // namespace game
