#pragma once
#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "scene/Component.h"

namespace game {

// Tells testers on the screen how the weapons fare, a line for each figure.
class WeaponFigures : public engine::Component {
 public:
  void Started() override;
  void Destroyed() override;

  // Makes the next row with that weapon.
  static void GenerateBlock(std::string_view weaponName);

 private:
  std::array<std::string, 9> _lines;
  std::vector<std::function<void()>> _unlisten;

  template <class T>
  void Listen(size_t line, T factor);
  void Reset();
  void Say();
};

}  // namespace game
