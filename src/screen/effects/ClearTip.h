#pragma once
#include "base/Ref.h"
#include "board/rules/Block.h"
#include "scene/Object.h"
#include "screen/effects/Effect.h"

namespace game {

class BlockItem;

// The hint for somebody who is stuck: a block shines and leans towards the place where it would clear a row,
// and that place is marked. A gold block in that row lights up too.
class ClearTip : public Effect {
 public:
  void Show(BlockItem& item, const Move& move, BlockItem* gold);  // null: none would go with it
  void Hide();
  bool IsShowing() const { return _target && _target->IsShown(); }

 private:
  engine::Ref<engine::Object> _marker, _target, _gold;
  engine::Ref<BlockItem> _item;
};

}  // namespace game
