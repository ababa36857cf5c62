#pragma once
#include <functional>
#include <map>
#include <vector>

#include "assets/SpriteSheet.h"
#include "fonts/Font.h"

namespace engine {

// The glyphs that were ever laid out, as pictures of distances: one small picture serves every size, outline
// and shadow. A page holds four sheets, one in each of its colours.
class GlyphSheets {
 public:
  static constexpr int LetterSize = 64;  // pixels that one em of the font is drawn in
  static constexpr int Spread = 8;       // pixels around a letter that know their distance
  static constexpr int SheetsOnPage = 4;
  static constexpr float Border = float(Spread) / LetterSize;  // around every glyph, in shares of the font size

  struct Spot {
    int sheet = 0;
    Box uv;  // on the page; empty for a glyph that shows nothing
    Box at;  // around the glyph's origin, in shares of the font size
  };
  const Spot& Find(Font& font, uint32_t glyph);

  int PageCount() const { return static_cast<int>(_pages.size()); }
  const SpriteSheet::Pixels& Page(int page) const { return *_pages[page]; }
  // Draws what was laid out since the last call: a game that nobody sees draws no glyphs. Tells which rows of
  // which pages have changed.
  void Draw(const std::function<void(int page, int firstRow, int rows)>& changed);

 private:
  struct Waiting {
    Font* font;
    uint32_t glyph;
    int sheet;
    int x, y, width, height;  // on the sheet
    int left, top;            // of the glyph's origin, in pixels up and right to the upper left corner
    Bitmap distances;
  };
  void TakePlace(Waiting& glyph);

  std::map<std::pair<Font*, uint32_t>, Spot> _spots;
  std::vector<Waiting> _waiting;
  std::vector<std::unique_ptr<SpriteSheet::Pixels>> _pages;
  int _sheet = -1, _x = 0, _y = 0, _rowHeight = 0;  // where the next glyph goes
};

}  // namespace engine
