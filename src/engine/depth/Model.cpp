#include "depth/Model.h"

#include <algorithm>

#include "depth/DepthView.h"
#include "draw/Painter.h"
#include "scene/Object.h"

namespace engine {

void Model::Draw(Painter& painter, const Transform& at, float alpha) {
  Box box = Owner().Rect();
  Vec2 middle = box.Center(), reach = box.size / 2 - Vec2{margin, margin};
  painter.Solid(at, {.form = form,
                     .look = look,
                     .middle = {middle.x, middle.y, front - depth / 2},
                     .reach = {reach.x, reach.y, depth / 2},
                     .color = color.WithAlpha(color.a * alpha),
                     .kind = kind,
                     .glow = glow});
}

Transform Model::ToSpace(const DepthView& space) const {
  return space.Owner().ToScreen().Inverse() * Owner().ToScreen();
}

bool Model::Hits(Vec2 point) const {
  const DepthView* space = Owner().GetAbove<DepthView>();
  return space && space->At(ToSpace(*space) * point) == this;
}

std::optional<float> Model::MeetsLook(const Eye& eye, Vec2 point) const {
  const DepthView* space = Owner().GetAbove<DepthView>();
  if (!space) return {};
  Transform at = ToSpace(*space);
  Box box = Owner().Rect();
  Vec2 low = at * box.min, high = at * box.Max();
  float enters = 0, leaves = 2;
  // Between two opposite sides of the box the look is from one share of its way to another.
  auto pass = [&](float from, float to, float side, float otherSide) {
    if (from == to) {
      if (from < side || from > otherSide) leaves = -1;
      return;
    }
    float a = (side - from) / (to - from), b = (otherSide - from) / (to - from);
    enters = std::max(enters, std::min(a, b));
    leaves = std::min(leaves, std::max(a, b));
  };
  pass(eye.at.x, point.x, low.x, high.x);
  pass(eye.at.y, point.y, low.y, high.y);
  pass(eye.at.z, 0, front - depth, front);
  if (enters > leaves) return {};
  return enters;
}

}  // namespace engine
