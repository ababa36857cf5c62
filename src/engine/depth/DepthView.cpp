#include "depth/DepthView.h"

#include <numbers>
#include <optional>
#include <vector>

#include "depth/Model.h"
#include "draw/Painter.h"
#include "scene/Object.h"

namespace engine {

Eye DepthView::Camera() const {
  Vec2 at = target + aside;
  return {{at.x, at.y, distance}, {sun.x, sun.y, 1}};
}

Ray DepthView::Through(Vec2 screen) const {
  Vec2 onPlane = Owner().FromScreen(screen);
  Vec3 from = Camera().at, way = Vec3{onPlane.x, onPlane.y, 0} - from;
  return {from, way * (1 / way.Length())};
}

void DepthView::Fit() {
  Object* around = Owner().Parent();
  if (!around) return;
  float seen = 2 * distance * std::tan(fieldOfView * std::numbers::pi_v<float> / 360);
  float unit = around->Size().y / seen;
  Owner().place.scale = {unit, unit};
  Owner().place.offset = target * -unit;
}

const Model* DepthView::At(Vec2 point) const {
  std::vector<Model*> models;
  Owner().CollectBelow(models);
  Eye eye = Camera();
  const Model* nearest = nullptr;
  float way = 0;
  for (const Model* model : models) {
    if (!model->catches || !model->Owner().IsVisible()) continue;
    std::optional<float> met = model->MeetsLook(eye, point);
    if (!met || (nearest && *met >= way)) continue;
    nearest = model;
    way = *met;
  }
  return nearest;
}

void DepthView::Draw(Painter& painter, const Transform& at, float) { painter.BeginSpace(at, Camera()); }
void DepthView::DrawEnd(Painter& painter) { painter.EndSpace(); }

void FlatInDepth::Follow() {
  if (!space) return;
  Eye eye = space->Camera();
  const Place& plane = space->Owner().place;
  float nearer = eye.at.z / (eye.at.z - depth);
  Owner().place.scale = plane.scale * (nearer / units);
  Owner().place.offset = plane.offset + eye.Sees({0, 0, depth}) * plane.scale;
}

}  // namespace engine
