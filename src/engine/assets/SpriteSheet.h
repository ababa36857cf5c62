#pragma once
#include <cstdint>
#include <deque>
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

  // One page as it lies in its file. Its size is known before it is read.
  struct Page {
    std::filesystem::path file;
    int width = 0, height = 0;
    // Reads the rows from this one on, as many as one strip has: about 2 ms, so call it on a worker. What is
    // damaged is transparent, with all that follows.
    Pixels Strip(int firstRow) const;
  };
  static constexpr int StripRows = 256;

  // The folder that holds pictures.index. Without it the game runs on without pictures, and the log says why.
  static SpriteSheet Open(const std::filesystem::path& folder);
  // Pictures from another folder, on pages of their own. They hide the older ones of their names, which stay
  // as they are for whoever shows them.
  void Add(const std::filesystem::path& folder);

  const Sprite* Find(std::string_view name) const;  // null when there is no such picture

  int PageCount() const { return static_cast<int>(_pages.size()); }
  const Page& PageAt(int page) const { return _pages[static_cast<size_t>(page)]; }
  Vec2 PageSize(int page) const;  // in pixels
  Pixels Strip(int page, int firstRow) const { return PageAt(page).Strip(firstRow); }

 private:
  using Sprites = std::vector<Sprite>;  // in order of their names
  bool ReadIndex(std::istream& in, const std::filesystem::path& folder, Sprites& into);

  std::deque<Page> _pages;
  std::deque<Sprites> _sprites;  // of each folder, the latest first
};

}  // namespace engine
