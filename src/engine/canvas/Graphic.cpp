#include "canvas/Graphic.h"

#include "scene/Object.h"

namespace engine {

bool Graphic::Hits(Vec2 point) const { return Owner().Rect().Contains(point); }

}  // namespace engine
