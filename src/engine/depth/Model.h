#pragma once
#include <optional>
#include <string>

#include "canvas/Graphic.h"
#include "depth/Solids.h"

namespace engine {

class DepthView;

// Something solid in a DepthView. Its object's box is its front.
class Model : public Graphic {
 public:
  Form form = Form::Bar;
  std::string look = "glass";
  float front = 0;   // how far it comes towards the player
  float depth = 1;   // from its front to its back
  float margin = 0;  // it is so much smaller than its object, on each side
  float kind = 0, glow = 0;
  Fields(form, look, front, depth, margin, kind, glow, color, catches)

  void Draw(Painter& painter, const Transform& at, float alpha) override;

  bool Hits(Vec2 point) const override;
  // How far along the look from the camera to that point of the plane it begins, 1 being the plane; none when
  // the look misses it.
  std::optional<float> MeetsLook(const Eye& eye, Vec2 pointOnPlane) const;

 private:
  Transform ToSpace(const DepthView& space) const;
};

}  // namespace engine
