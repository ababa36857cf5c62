#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "draw/Sprite.h"

namespace engine {

// Every picture of the game by its name, and the pages on which the content build laid them side by side. A
// screen needs only a few pages: pictures that are seen together lie together.
class SpriteSheet {
 public:
  // Premultiplied, the top row first.
  struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba;
  };

  // The folder that holds pictures.index. Without it the game runs on without pictures, and the log says why.
  static SpriteSheet Open(const std::filesystem::path& folder);

  const Sprite* Find(std::string_view name) const;  // null when there is no such picture
  const std::vector<Sprite>& All() const { return _sprites; }

  int PageCount() const { return static_cast<int>(_pages.size()); }
  const std::string& PageName(int page) const { return _pages[page].name; }
  Vec2 PageSize(int page) const;  // in pixels, known before the page is read
  // Reads the rows of a page from this one on, as many as one strip has: about 2 ms, so call it on a worker.
  // What is damaged is transparent, with all that follows.
  static constexpr int StripRows = 256;
  Pixels Strip(int page, int firstRow) const;

 private:
  struct PageFile {
    std::string name;
    int width = 0, height = 0;
  };
  bool ReadIndex(std::istream& in);

  std::filesystem::path _folder;
  std::vector<PageFile> _pages;
  std::vector<Sprite> _sprites;  // in order of their names
};

}  // namespace engine
