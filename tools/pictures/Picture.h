#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "draw/Sprite.h"
#include "pictures/Drawing.h"

namespace tools {

// One picture on its way from its SVG to its page.
struct Picture {
  std::filesystem::path svg;
  std::string name;  // "block/blue-3"
  engine::Vec2 pivot{0.5f, 0.5f};
  engine::Border slice;
  std::string page;  // the group of pictures that it is seen with
  float scale = 1;   // pixels per canvas unit
  Drawing drawing;
};

// Every SVG below `content`, by name, with what pictures.tsv and pages.tsv say about it.
std::vector<Picture> ListPictures(const std::filesystem::path& content);

}  // namespace tools
