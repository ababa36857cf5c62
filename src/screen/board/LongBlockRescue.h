#pragma once
#include <vector>

#include "base/Ref.h"
#include "board/rules/Block.h"
#include "scene/Component.h"

namespace game {

class BlockItem;
class EffectController;
class GamePlayDialog;

// A player whose board is nearly full may have long blocks broken for a video: the one that is in the way, or
// all of them. For some slides afterwards no new rows rise.
class LongBlockRescue : public engine::Component {
 public:
  void Offer();  // the warning has just appeared
  // The video is over; without a reward nothing happens.
  void OneBlockEarned(bool isRewarded);   // breaks the block that the offer lay on
  void AllBlocksEarned(bool isRewarded);  // splits all long blocks

 private:
  GamePlayDialog& View() const;
  EffectController& Effects() const;
  void BreakChosen();
  void Swell(BlockItem& item, float delay, float hold);
  void Replace(BlockItem& item, const std::vector<Block>& pieces);
  void GoOnAfter(float seconds);

  engine::Ref<BlockItem> _chosen;
};

}  // namespace game
