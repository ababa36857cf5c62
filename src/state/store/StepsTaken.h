#pragma once
#include <algorithm>
#include <string>
#include <string_view>

#include "base/Strings.h"
#include "state/store/StoredValue.h"

namespace game {

// Which steps of an introduction the player has taken: "0,2,3". Each is told once.
class StepsTaken {
 public:
  explicit StepsTaken(std::string_view key) : _steps(key) {}

  void Load() { _steps.Load(); }
  // False when he had taken it before.
  bool Add(int step) {
    std::string number = std::to_string(step);
    if (std::ranges::count(engine::Split(_steps.Get(), ','), number) > 0) return false;
    _steps.Set(_steps.Get().empty() ? number : _steps.Get() + "," + number);
    return true;
  }

 private:
  StoredValue<std::string> _steps;
};

}  // namespace game
