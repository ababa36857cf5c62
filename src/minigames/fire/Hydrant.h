#pragma once
#include "base/Fields.h"
#include "motion/Skeleton.h"

namespace game {

// It trickles on the fire, and plays a strong jet on it while water from the blocks is on its way.
class Hydrant : public engine::Component {
 public:
  engine::Ref<engine::Skeleton> figure, jet;
  Fields(figure, jet)

  void Trickle();
  void Gush();
  void BeHeard(bool isHeard);

 private:
  void Follow(bool isStrong);
  void Turn();
  void Sound() const;

  bool _isHeard = false;
  bool _isStrong = false, _shallBeStrong = false;  // the jet now, and as soon as it has changed
  bool _isChanging = false;
};

}  // namespace game
