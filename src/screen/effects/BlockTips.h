#pragma once
#include <string_view>

#include "base/Answer.h"
#include "screen/effects/Effect.h"

namespace game {

class BlockItem;

// Kip's short notes on blocks that a player meets for the first time. The answer goes with the tap that
// closes the note.
class BlockTips : public Effect {
 public:
  void ExplainIce(const BlockItem& item, engine::Answer closed);
  void ExplainCut(const BlockItem& item, engine::Answer closed);
  void ExplainStone(const BlockItem& item, engine::Answer closed);

 private:
  void Show(std::string_view words, const BlockItem& item, engine::Answer closed);
};

}  // namespace game
