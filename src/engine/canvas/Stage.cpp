#include "canvas/Stage.h"

#include <algorithm>
#include <functional>

#include "base/Clock.h"
#include "canvas/Graphic.h"
#include "canvas/Mask.h"
#include "draw/Painter.h"
#include "scene/World.h"

namespace engine {

namespace {

struct Screen {
  Vec2 pixels{1080, 1920};
  float density = 0;
  std::optional<Box> safeArea;
  double dissolvedAt = -1;
};
Screen screen;

// A subtree that is drawn apart from the others, with everything that its parents had to say about it.
struct Layer {
  int order;
  Object* top;
  Transform above;
  float alpha;
  bool takesTouches;
};
std::vector<Layer> layers;  // kept, so that a frame needs no new memory

// Walks every visible object once, in the order of drawing.
template <class Enter, class Leave>
void Walk(Object& object, const Layer& in, const Transform& above, float alpha, bool takesTouches,
          Enter& enter, Leave& leave) {
  if (!object.IsShown()) return;
  if (object.order && &object != in.top) {
    layers.push_back({*object.order, &object, above, alpha, takesTouches});
    return;
  }
  alpha *= std::clamp(object.alpha, 0.f, 1.f);
  takesTouches = takesTouches && object.takesTouches;
  Transform at = above * object.ToParent();
  if (!enter(object, at, alpha, takesTouches)) return;
  for (auto& child : object.Children()) Walk(*child, in, at, alpha, takesTouches, enter, leave);
  leave(object);
}

template <class Enter, class Leave>
void WalkAll(Enter enter, Leave leave) {
  layers.clear();
  for (auto& scene : World::Scenes())
    for (auto& root : scene->Roots())
      layers.push_back({root->order.value_or(0), root.get(), Transform(), 1, true});
  // Layers found on the way join the row behind those of the same order.
  for (size_t i = 0; i < layers.size(); ++i) {
    auto next = std::min_element(layers.begin() + static_cast<ptrdiff_t>(i), layers.end(),
                                 [](const Layer& a, const Layer& b) { return a.order < b.order; });
    std::rotate(layers.begin() + static_cast<ptrdiff_t>(i), next, next + 1);
    Layer layer = layers[i];
    Walk(*layer.top, layer, layer.above, layer.alpha, layer.takesTouches, enter, leave);
  }
}

// Whatever would catch a finger at this point, the topmost last.
template <class Hit>
void WalkHits(Vec2 point, Hit hit) {
  auto enter = [&](Object& object, const Transform& at, float alpha, bool takesTouches) {
    if (!at.CanInvert()) return true;
    Vec2 inside = at.Inverse() * point;
    for (auto& component : object.Components()) {
      if (!component->IsOn()) continue;
      if (auto mask = dynamic_cast<Mask*>(component.get()); mask && !mask->Contains(inside)) return false;
      auto graphic = dynamic_cast<Graphic*>(component.get());
      if (graphic && graphic->catches && graphic->Hits(inside)) hit(*graphic, alpha, takesTouches);
    }
    return true;
  };
  WalkAll(enter, [](Object&) {});
}

}  // namespace

Vec2 Stage::Pixels() { return screen.pixels; }
float Stage::Density() { return screen.density; }
Box Stage::SafeArea() { return screen.safeArea.value_or(Box{{}, screen.pixels}); }
void Stage::SetSafeArea(Box area) { screen.safeArea = area; }

void Stage::Resize(Vec2 pixels, float density) {
  if (screen.pixels != pixels) screen.safeArea.reset();
  screen.pixels = pixels;
  screen.density = density;
}

void Stage::Draw(Painter& painter) {
  auto enter = [&](Object& object, const Transform& at, float alpha, bool) {
    if (alpha <= 0) return false;
    for (auto& component : object.Components())
      if (component->Draws()) component->Draw(painter, at, alpha);
    return true;
  };
  auto leave = [&](Object& object) {
    for (auto& component : object.Components())
      if (component->Draws()) component->DrawEnd(painter);
  };
  WalkAll(enter, leave);
}

void Stage::Dissolve() { screen.dissolvedAt = Clock::Unscaled(); }
double Stage::DissolvedAt() { return screen.dissolvedAt; }

std::vector<Graphic*> Stage::Hits(Vec2 point) {
  std::vector<Graphic*> hits;
  WalkHits(point, [&](Graphic& graphic, float, bool takesTouches) {
    if (takesTouches) hits.push_back(&graphic);
  });
  std::ranges::reverse(hits);
  return hits;
}

bool Stage::IsCovered(Vec2 point) {
  bool isCovered = false;
  WalkHits(point, [&](Graphic&, float alpha, bool takesTouches) {
    if (takesTouches || alpha > 0) isCovered = !takesTouches;
  });
  return isCovered;
}

void Stage::Reset() { screen = Screen(); }

}  // namespace engine
