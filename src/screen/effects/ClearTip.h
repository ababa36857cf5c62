#pragma once
#include "base/Ref.h"
#include "board/rules/Block.h"
#include "scene/Object.h"

namespace game {

class BlockItem;
class EffectStage;

// The hint for somebody who is stuck: a block shines and leans towards the place where it would clear a row,
// and that place is marked.
class ClearTip {
 public:
  explicit ClearTip(EffectStage& stage) : _stage(stage) {}

  void ShowTip(BlockItem& item, const Move& move);
  void HideTip();
  bool IsShowingTip() const { return _target && _target->IsShown(); }

 private:
  EffectStage& _stage;
  engine::Ref<engine::Object> _marker, _target;
  engine::Ref<BlockItem> _item;
};

}  // namespace game
