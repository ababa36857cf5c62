#pragma once
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "assets/SpriteSheet.h"
#include "fonts/LetterBook.h"

namespace engine {

// The glyphs that were ever laid out, side by side: one small picture of each serves every size, outline and
// shadow. A page holds four sheets, one in each of its colours.
class GlyphSheets {
 public:
  static constexpr int SheetsOnPage = 4;

  struct Spot {
    int sheet = 0;
    Box uv;  // on the page; empty for a glyph that shows nothing
    Box at;  // around the glyph's origin, in shares of the font size
  };
  const Spot& Find(Font& font, uint32_t glyph);
  // Letters of this font that needn't be drawn any more.
  void Know(const Font& font, LetterBook book) { _books[&font] = std::move(book); }

  int PageCount() const { return static_cast<int>(_pages.size()); }
  const SpriteSheet::Pixels& Page(int page) const { return *_pages[page]; }
  // Draws what was laid out since the last call: a game that nobody sees draws no glyphs. Tells which rows of
  // which pages have changed.
  void Draw(const std::function<void(int page, int firstRow, int rows)>& changed);

 private:
  struct Waiting {
    GlyphPicture picture;
    int sheet = 0, x = 0, y = 0;
  };
  void TakePlace(Waiting& glyph);
  void Copy(const Waiting& glyph);

  std::map<std::pair<const Font*, uint32_t>, Spot> _spots;
  std::map<const Font*, LetterBook> _books;
  std::vector<Waiting> _waiting;
  std::vector<std::unique_ptr<SpriteSheet::Pixels>> _pages;
  int _sheet = -1, _x = 0, _y = 0, _rowHeight = 0;  // where the next glyph goes
};

}  // namespace engine
