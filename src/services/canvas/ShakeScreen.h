#pragma once
#include <string>

#include "base/Fields.h"
#include "scene/Object.h"

namespace game {

// Shakes its object when a tool hits the board: whoever swings it sends "SHAKE_CHESS" with how far and which.
class ShakeScreen : public engine::Component {
 public:
  float duration = 0.3f;
  Fields(duration)

  void Started() override { _originalPosition = Owner().Position(); }
  void Shown() override;
  void Hidden() override;

 private:
  void SetShakeActive(const int& amount, const std::string& type);
  void GoHome();
  engine::Vec2 _originalPosition;
};

}  // namespace game
