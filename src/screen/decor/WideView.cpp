#include "screen/decor/WideView.h"

#include "canvas/Canvas.h"
#include "scene/Object.h"

namespace game {

void WideView::Fit() {
  auto canvas = Owner().GetAbove<engine::Canvas>();
  if (canvas && middle && sides) sides->Show(canvas->Size().x > middle->Size().x);
}

}  // namespace game
