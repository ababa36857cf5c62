#pragma once
#include <cstdint>
#include <vector>

namespace engine {

// Grey pixels, the top row first.
struct Bitmap {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;
};

// Turns a drawn shape into a picture of distances: 128 on its edge, brighter inside, darker outside, 0 at
// `spread` pixels outside and more. From it the painter draws the shape sharp at any size, with outline and
// shadow. The drawn shape is `fineness` times as large as the result and has `spread` result pixels of empty
// border.
Bitmap DistanceField(const Bitmap& drawn, int fineness, int spread);

}  // namespace engine
