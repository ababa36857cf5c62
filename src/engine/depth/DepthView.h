#pragma once
#include "base/Fields.h"
#include "depth/Solids.h"
#include "scene/Component.h"

namespace engine {

class Model;

// A part of the canvas with depth: a camera looks at what is solid below this object. Places are still given
// in two dimensions, so that tweens, clips and fingers work as everywhere; they lie on the plane that the
// camera looks at, in units of its own. What is flat belongs beside the space, see FlatInDepth.
class DepthView : public Component {
 public:
  float fieldOfView = 45;  // degrees, from the lower to the upper edge of the screen
  float distance = 20;     // from the camera to the plane
  Vec2 target;             // the point of the plane in the middle of the screen
  Vec2 aside;              // so far from it the camera stands; right angles on the plane stay right
  Vec2 sun{-0.4f, 0.8f};   // the light comes from there, and from the front
  Fields(fieldOfView, distance, target, aside, sun)

  Eye Camera() const;
  Ray Through(Vec2 screen) const;  // from the camera through what is seen there
  // The solid thing that is seen there, of those that take touches.
  const Model* At(Vec2 pointOnPlane) const;

  void Created() override { Fit(); }
  void EachFrame(double) override { Fit(); }
  void Fit();
  void Draw(Painter& painter, const Transform& at, float alpha) override;
  void DrawEnd(Painter& painter) override;
};

// Lies over a space, flat, and moves with it: its own canvas units are as large as the space's plane is seen
// at that depth.
class FlatInDepth : public Component {
 public:
  Ref<DepthView> space;
  float depth = 0;
  float units = 116;  // of the canvas make one of the space
  Fields(space, depth, units)

  void Started() override { Follow(); }
  void AfterFrame() override { Follow(); }

 private:
  void Follow();
};

}  // namespace engine
