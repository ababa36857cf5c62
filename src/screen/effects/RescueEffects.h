#pragma once
#include "base/Ref.h"
#include "scene/Object.h"

namespace game {

class BlockItem;
class EffectStage;

// Help for a board that is nearly full: the offer on a long block, and the dark behind the blocks that break.
class RescueEffects {
 public:
  explicit RescueEffects(EffectStage& stage) : _stage(stage) {}

  void AddB421Eff(BlockItem& item);
  void RemoveB421Eff();
  bool IsB421EffShowing() const { return _offer && _offer->IsShown(); }

  void AddBlackMaskEff();
  void RemoveBlackMaskEff();
  void ShowShakeEff();

 private:
  EffectStage& _stage;
  engine::Ref<engine::Object> _offer, _mask;
};

}  // namespace game
