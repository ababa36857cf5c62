#pragma once
#include <string_view>

#include "base/Fields.h"
#include "scene/Object.h"
#include "services/phone/ManagerVibrator.h"

namespace game {

struct BoardHit {  // by a tool
  static constexpr std::string_view event = "SHAKE_CHESS";
  float reach = 0;
  eVibratorMode vibration;
};

// Shakes its object when a tool hits the board.
class ShakeScreen : public engine::Component {
 public:
  float duration = 0.3f;
  Fields(duration)

  void Created() override;
  void Started() override { _originalPosition = Owner().Position(); }

 private:
  void Shake(const BoardHit& hit);
  void GoHome();
  engine::Vec2 _originalPosition;
};

}  // namespace game
