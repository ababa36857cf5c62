#pragma once

namespace game {

// A gold block offers a video. Players who keep refusing it see fewer gold blocks for a while; when videos
// pay well there may be more. Both change the weight of gold against bronze.
class GoldShare {
 public:
  // 1: as configured. Asked once for each special block that is about to be made.
  static float Factor(int bronzeWeight, int goldWeight);
  static void Reset();

 private:
  // False when good prices also mean that nobody is spared now.
  static bool ApplyGoodPrices(int bronzeWeight, int goldWeight, float& factor);
  // True while the player is being spared; the cool-down ends it.
  static bool ApplyRefusals(int bronzeWeight, int goldWeight, float& factor);
  static void EndRefusals(int bronzeWeight, int goldWeight, float factor);
  inline static bool _highEcpmStrategyActive = false, _noClickStrategyActive = false;
};

}  // namespace game
