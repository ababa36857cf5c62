#pragma once
#include <filesystem>
#include <span>

#include "pictures/Picture.h"

namespace tools {

// Where a picture came to lie.
struct Place {
  int page = 0, x = 0, y = 0;
};

struct Page {
  std::string name;
  int width = 0, height = 0;
  std::vector<uint32_t> pixels;
};

// Drawn pictures side by side, each group on pages of its own. The pages are as small as they can be.
struct Pages {
  std::vector<Page> pages;
  std::vector<Place> places;  // one for each picture

  static Pages Lay(std::span<const Picture> pictures);
  // Writes pictures.index and the pages, and removes pages that are no longer there.
  void Write(std::span<const Picture> pictures, const std::filesystem::path& folder) const;
};

}  // namespace tools
