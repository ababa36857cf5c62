#pragma once
#include <string>
#include <vector>

#include "assets/SpriteSheet.h"
#include "canvas/Graphic.h"
#include "draw/Sprite.h"

namespace OVF {

// Darkens the screen but for some things on it, which alone can be touched. What the hole looks like is the
// picture of its child "Highlighter", laid around those things; the picture's edge goes on to the screen's.
class TutorScreen : public engine::Graphic {
 public:
  float margin = 20;                       // around them, in pixels of the screen
  std::vector<std::string> targetObjects;  // their names
  Fields(margin, targetObjects)

  void Started() override;
  void Draw(engine::Painter& painter, const engine::Transform& at, float alpha) override;
  bool Hits(engine::Vec2 point) const override;  // not where the picture is transparent

 private:
  void AdjustTo(engine::Object& highlighter);
  float DensityAt(engine::Vec2 share) const;

  const engine::Sprite* _mask = nullptr;
  engine::Box _targetRect;                     // on the screen
  mutable engine::SpriteSheet::Pixels _strip;  // of the mask's page, from this row on
  mutable int _firstRow = -1;
};

}  // namespace OVF
