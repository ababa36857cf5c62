#pragma once
#include <array>

#include "draw/Sprite.h"

namespace engine {

// A picture whose borders keep their size while the middle is stretched: where it is cut, into one box or
// nine.
struct Slices {
  // Where the cuts lie along one axis: on the canvas, on the picture's page and in the stretched picture.
  struct Cuts {
    int count = 2;
    std::array<float, 4> at{}, uv{}, place{};
    float opaqueFrom = 0, opaqueTo = 0;  // on the canvas
  };
  Cuts x, y;

  static Slices Of(Box where, const Sprite& sprite);
};

}  // namespace engine
