#include "canvas/Canvas.h"

#include "canvas/Stage.h"
#include "scene/Object.h"

namespace engine {

float Canvas::PixelsPerUnit() const {
  Vec2 pixels = Stage::Pixels();
  return match < 0.5f ? pixels.x / reference.x : pixels.y / reference.y;
}

Vec2 Canvas::Size() const {
  Vec2 pixels = Stage::Pixels();
  if (match < 0.5f) return {reference.x, pixels.y * reference.x / pixels.x};
  return {pixels.x * reference.y / pixels.y, reference.y};
}

void Canvas::Fit() {
  Vec2 pixels = Stage::Pixels();
  if (fits) match = pixels.x * reference.y > pixels.y * reference.x ? 1 : 0;
  Place& place = Owner().place;
  place.pivot = {0.5f, 0.5f};
  place.offset = Stage::Pixels() / 2;
  place.scale = {PixelsPerUnit(), PixelsPerUnit()};
  place.size = Size();
}

}  // namespace engine
