#include "screen/decor/Backdrop.h"

#include "canvas/Canvas.h"
#include "scene/Object.h"

namespace game {

void Backdrop::Fit() {
  auto canvas = Owner().GetAbove<engine::Canvas>();
  if (canvas && middle && sides) sides->Show(canvas->Size().x > middle->Size().x);
}

}  // namespace game
