#include "canvas/Mask.h"

#include "draw/Painter.h"
#include "scene/Object.h"

namespace engine {

// A line from the point to the right crosses the outline of what it lies in an odd number of times.
bool Mask::Contains(Vec2 point) const {
  if (points.size() < 3) return Owner().Rect().Contains(point);
  bool inside = false;
  for (size_t i = 0; i < points.size(); ++i) {
    Vec2 a = points[i], b = points[(i + 1) % points.size()];
    if ((a.y > point.y) == (b.y > point.y)) continue;
    if (point.x < a.x + (point.y - a.y) / (b.y - a.y) * (b.x - a.x)) inside = !inside;
  }
  return inside;
}

void Mask::Draw(Painter& painter, const Transform& at, float) {
  if (points.size() >= 3) return painter.MaskShape(at, points);
  if (sprite) return painter.MaskPicture(at, Owner().Rect(), *sprite);
  painter.MaskBox(at, Owner().Rect());
}

void Mask::DrawEnd(Painter& painter) { painter.EndMask(); }

}  // namespace engine
