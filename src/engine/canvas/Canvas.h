#pragma once
#include "base/Fields.h"
#include "scene/Component.h"

namespace engine {

// Fits everything below its object onto the screen, whatever the phone's shape: the reference size is what
// the screens are designed for, `match` says whether its width (0) or its height (1) is kept. Sits on a root
// object.
class Canvas : public Component {
 public:
  Vec2 reference{1080, 1920};
  float match = 0;
  bool fits =
      false;  // the whole reference picture is always seen: wide screens keep its height, tall ones its width
  Fields(reference, match, fits)

  float PixelsPerUnit() const;
  Vec2 Size() const;  // the whole screen in canvas units

  void Created() override { Fit(); }
  void EachFrame(double) override { Fit(); }
  void Fit();
};

}  // namespace engine
