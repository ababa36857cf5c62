#include "canvas/Mask.h"

#include "draw/Painter.h"
#include "scene/Object.h"

namespace engine {

void Mask::Draw(Painter& painter, const Transform& at, float) { painter.MaskBox(at, Owner().Rect()); }
void Mask::DrawEnd(Painter& painter) { painter.EndMask(); }

}  // namespace engine
