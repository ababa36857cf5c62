#pragma once
#include <cstdint>
#include <filesystem>
#include <vector>

#include "base/Vec.h"

namespace tools {

// One picture in pixels, premultiplied RGBA with the top row first.
struct Drawing {
  engine::Vec2 size;      // of the whole picture, in canvas units
  int left = 0, top = 0;  // how many empty pixels were cut away there
  int width = 0, height = 0;
  std::vector<uint32_t> pixels;

  // Cuts the empty border away, but for one pixel: it lets the picture's edge fade out when the picture
  // turns.
  void Trim();
  // The largest part through which nothing shines; without a size when there is none.
  struct Part {
    int left = 0, top = 0, width = 0, height = 0;
  };
  Part Opaque() const;
};

// `scale` is pixels per canvas unit. Throws ContentError for a damaged file and for whatever would look
// different on another machine.
Drawing Draw(const std::filesystem::path& svg, float scale);

}  // namespace tools
