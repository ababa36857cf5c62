#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Ref.h"
#include "canvas/Image.h"
#include "controls/Slider.h"

namespace game {

// How long the character can still hold on. Its colour says how he is.
class StaminaBar : public engine::Component {
 public:
  enum class Mood { Strong, Tired, Weak };

  engine::Ref<engine::Slider> bar;
  engine::Ref<engine::Image> fill;
  std::vector<std::string> looks{"minigame/fill-high", "minigame/fill-middle", "minigame/fill-low"};
  Fields(bar, fill, looks)

  void Set(float share, Mood mood);
  float Share() const { return bar ? bar->value : 0; }

 private:
  Mood _mood = Mood::Strong;
};

}  // namespace game
