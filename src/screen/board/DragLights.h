#pragma once
#include "base/Fields.h"
#include "canvas/Image.h"
#include "scene/Component.h"

namespace game {

// What is seen around the block in the player's hand: the columns below it, the place where it lay, a little
// light on the block itself, and its shadow, which lies lower than usual.
class DragLights : public engine::Component {
 public:
  engine::Ref<engine::Image> columns, ghost, lifted, shadow;
  Fields(columns, ghost, lifted, shadow)

  void Lift(engine::Object& block);
  // `rest` is where the block lay, `cells` how far it has been pushed.
  void Follow(engine::Object& block, engine::Vec2 rest, int cells);
  void Hide();
  void Created() override { Hide(); }

 private:
  bool _isShown = false;
};

}  // namespace game
