#pragma once
#include <string_view>

#include "scene/Component.h"

namespace game {

// A number of the large picture digits: "+240", "+120 x4". Put a Line beside it.
class DigitRow : public engine::Component {
 public:
  void Show(std::string_view number);
};

}  // namespace game
