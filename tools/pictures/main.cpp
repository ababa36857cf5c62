/*
 * Draws the listed pictures, drops those that failed and writes the rest onto pages. Failures of
 * single pictures give exit code 1 after the pages are written, while an exception from listing
 * ends the run before anything is drawn.
 */
#include <cstdio>

#include "ContentError.h"
#include "base/Worker.h"
#include "pictures/Pages.h"

using namespace tools;

// Draws every picture and lays them onto pages. A damaged picture is reported and left out.
static int PaintPages(const std::filesystem::path& content, const std::filesystem::path& into) {
  std::vector<Picture> pictures = ListPictures(content);
  std::vector<std::string> damage(pictures.size());
  // Each call writes only to its own slots of two vectors that already have their size, so calls
  // can overlap without a lock.
  engine::ForEachAtOnce(pictures.size(), [&](size_t i) {
    try {
      Picture& picture = pictures[i];
      picture.drawing = Draw(picture.svg, picture.scale);
      if (picture.slice.IsNone()) picture.drawing.Trim();
    } catch (const std::exception& error) {
      damage[i] = error.what();
    }
  });

  size_t damaged = 0;
  for (const std::string& line : damage) {
    if (line.empty()) continue;
    fmt::print(stderr, "{}\n", line);
    ++damaged;
  }
  // This must come before Lay, since Lay and Write need the same list: there is one place for each
  // picture.
  std::erase_if(pictures, [](const Picture& picture) { return picture.drawing.pixels.empty(); });
  Pages::Lay(pictures).Write(pictures, into);
  return damaged ? 1 : 0;
}

int main(int count, char** words) {
  if (count != 3) {
    fmt::print(stderr, "usage: paint_pages CONTENT FOLDER\n");
    return 2;
  }
  try {
    return PaintPages(words[1], words[2]);
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
