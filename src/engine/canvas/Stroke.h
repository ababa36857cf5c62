#pragma once
#include "canvas/Graphic.h"
#include "draw/Painter.h"
#include "motion/Path.h"

namespace engine {

// A line along a way: between the levels of a map, or a beam of light. Its picture runs from its beginning to
// its end.
class Stroke : public Graphic {
 public:
  const Sprite* sprite = nullptr;
  bool additive = false;
  std::vector<Vec2> points;  // of the way, from the object's pivot
  bool smooth = false;       // a curve through the points
  float width = 10;
  float share = 1;  // how much of the way is drawn
  Fields(sprite, color, additive, points, smooth, width, share)

  std::shared_ptr<Material> material;

  void Follow(Path path) { _path = std::move(path); }

  void Created() override;
  void Draw(Painter& painter, const Transform& at, float alpha) override;

 private:
  void AddCorners(Vec2 at, Vec2 direction, float passed, Color shown);
  Path _path;
  std::vector<Vertex> _vertices;  // kept, so that a frame needs no new memory
  std::vector<uint16_t> _triangles;
};

}  // namespace engine
