#pragma once
#include <string_view>

#include "base/Answer.h"

namespace game {

class BlockItem;
class EffectStage;

// Kip's short notes on blocks that a player meets for the first time. The answer goes with the tap that
// closes the note.
class BlockTips {
 public:
  explicit BlockTips(EffectStage& stage) : _stage(stage) {}

  void ShowIceTipEff(const BlockItem& item, engine::Answer closed);
  void ShowSpiltTipEff(const BlockItem& item, engine::Answer closed);
  void ShowStoneTipEff(const BlockItem& item, engine::Answer closed);

 private:
  void Show(std::string_view words, const BlockItem& item, engine::Answer closed);
  EffectStage& _stage;
};

}  // namespace game
