#pragma once
#include "draw/Painter.h"

namespace engine {

// Draws nothing and counts what it was asked for: for runs that nobody watches, and for tests that want to
// know whether something would be seen.
class NullPainter : public Painter {
 public:
  int pictures = 0, texts = 0, shapes = 0, openMasks = 0;

  void Picture(const Transform&, Box, const Sprite&, Color, Blend, const Material*) override { ++pictures; }
  void PartOfPicture(const Transform&, Box, const Sprite&, Color, Fill, float) override { ++pictures; }
  void Rectangle(const Transform&, Box, Color) override { ++shapes; }
  void Text(const Transform&, const TextLines&, Color) override { ++texts; }
  void Mesh(const Transform&, std::span<const Vertex>, std::span<const uint16_t>, const Sprite*, Blend,
            const Material*) override {
    ++shapes;
  }
  void MaskBox(const Transform&, Box) override { ++openMasks; }
  void MaskShape(const Transform&, std::span<const Vec2>) override { ++openMasks; }
  void MaskPicture(const Transform&, Box, const Sprite&) override { ++openMasks; }
  void EndMask() override { --openMasks; }
};

}  // namespace engine
