#include "canvas/Stroke.h"

#include <algorithm>

namespace engine {

void Stroke::Created() {
  if (_path.IsEmpty() && !points.empty()) _path = smooth ? Path::Smooth(points) : Path::Straight(points);
}

void Stroke::Draw(Painter& painter, const Transform& at, float alpha) {
  if (_path.IsEmpty() || share <= 0) return;
  _vertices.clear();
  _triangles.clear();
  Color shown = color.WithAlpha(color.a * alpha);
  const std::vector<Vec2>& corners = _path.Corners();
  for (size_t i = 0; i < corners.size(); ++i) {
    float passed = _path.Shares()[i];
    Vec2 from = corners[i > 0 ? i - 1 : 0], to = corners[std::min(i + 1, corners.size() - 1)];
    if (passed <= share) AddCorners(corners[i], to - from, passed, shown);
    if (passed < share) continue;
    if (passed > share) AddCorners(_path.At(share), corners[i] - from, share, shown);
    break;
  }
  for (uint16_t i = 0; i + 3u < _vertices.size(); i = static_cast<uint16_t>(i + 2))
    for (int corner : {0, 1, 3, 0, 3, 2}) _triangles.push_back(static_cast<uint16_t>(i + corner));
  painter.Mesh(at, _vertices, _triangles, sprite, additive ? Blend::Additive : Blend::Normal, material.get());
}

void Stroke::AddCorners(Vec2 at, Vec2 direction, float passed, Color shown) {
  float length = std::max(direction.Length(), 1e-6f);
  Vec2 side = Vec2{-direction.y, direction.x} * (width / 2 / length);
  _vertices.push_back({at - side, {passed, 0}, shown});
  _vertices.push_back({at + side, {passed, 1}, shown});
}

}  // namespace engine
