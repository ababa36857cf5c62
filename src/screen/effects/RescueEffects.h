#pragma once
#include "base/Ref.h"
#include "scene/Object.h"
#include "screen/effects/Effect.h"

namespace game {

class BlockItem;

// Help for a board that is nearly full: the offer on a long block, and the dark behind the blocks that break.
class RescueEffects : public Effect {
 public:
  void ShowOffer(BlockItem& item);
  void HideOffer();
  bool IsOffering() const { return _offer && _offer->IsShown(); }

  void Darken();
  void Lighten();
  void ShakeBoard();

 private:
  engine::Ref<engine::Object> _offer, _mask;
};

}  // namespace game
