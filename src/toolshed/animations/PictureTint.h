#pragma once
#include "base/Fields.h"
#include "canvas/Image.h"

namespace game {

// Shows the picture on its object in other colours; clips may run through them.
class PictureTint : public engine::Component {
 public:
  float H = 0;         // degrees round the colour circle
  float S = 1, V = 1;  // times its strength, and its light
  // The picture that is shown so, in place of the image's own.
  const engine::Sprite* Sprite = nullptr;
  Fields(H, S, V, Sprite)

  void AfterFrame() override;
};

}  // namespace game
