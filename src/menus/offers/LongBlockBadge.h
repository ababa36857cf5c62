#pragma once
#include "controls/Button.h"

namespace game {

// The button on a long block that is in the way: for a video it breaks. No configuration shows it.
class LongBlockBadge : public engine::Component, public engine::Operator {
 public:
  bool Operate(std::string_view operation, std::string_view argument) override;  // "ad"
};

}  // namespace game
