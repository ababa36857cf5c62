#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "base/Answer.h"
#include "board/Requests.h"
#include "screen/effects/BlockEffect.h"
#include "screen/effects/EffectPool.h"

namespace game {

// Gold takes a colour with it: the block charges, and lightning runs from it to each block of that colour,
// which trembles until all go together. Where the player is asked first, lightning holds them meanwhile.
class GoldLightning : public BlockEffect {
 public:
  void Show(const PreviewGold& gold, engine::Answer answer);
  void Show(const ClearByGold& gold, engine::Answer answer);
  // The player didn't want it: the lightning goes back to where it came from.
  void Withdraw(engine::Answer done);

 private:
  struct Bolts {
    std::vector<engine::Ref<engine::Object>> lights;
    std::vector<engine::Ref<BlockItem>> blocks;
  };
  using Held = std::shared_ptr<Bolts>;

  Held Strike(int gold, const std::vector<int>& cells, std::function<void(Bolts&)> end);
  void SendBolt(const Held& bolts, engine::Vec2 from, BlockItem& target);
  void Vibrate(size_t blocks);
  void End(Bolts& bolts);

  Held _held;  // since the preview
  EffectPool _lights{"GoldBoltEff", 8}, _sparks{"GoldSparkEff", 4};
};

}  // namespace game
