#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "draw/Text.h"
#include "fonts/GlyphSheets.h"

namespace engine {

// Sets a text: finds the glyphs, breaks the lines, shrinks what doesn't fit, and puts every glyph in its
// place. Knows the scripts that read from right to left and those that break between any two signs.
class Typesetter {
 public:
  // Each character is taken from the first font that has it.
  TextLines Set(std::string_view text, const TextStyle& style, Vec2 box, Vec2 pivot,
                std::span<Font* const> fonts, GlyphSheets& glyphs);

 private:
  struct Letter {
    char32_t code;
    size_t from;        // byte of the text
    uint8_t level = 0;  // odd: reads from right to left
  };
  // Neighbours of one font, script and direction.
  struct Run {
    Font* font;
    uint8_t level;
    size_t from, to;  // bytes
    size_t firstGlyph, endGlyph;
  };
  struct Line {
    size_t from, to;  // bytes
    float width;      // in shares of the font size
  };

  void ReadLetters(std::string_view text);
  void FindDirections();
  void SplitRuns(std::string_view text, std::span<Font* const> fonts);
  void ShapeRuns(std::string_view text, const TextStyle& style);
  void FindBreaks(std::string_view text, bool wraps);
  float ChooseSize(std::string_view text, const TextStyle& style, Vec2 box);
  void BreakLines(std::string_view text, float widest);
  void BreakParagraph(std::string_view text, size_t from, float widest);
  void PartSentences(std::string_view text, float widest);
  void BalanceLines(std::string_view text, float widest);
  void KeepWordsWhole();
  void PlaceLine(const Line& line, Vec2 start, TextLines& into, GlyphSheets& glyphs);
  static void FindColorRun(std::span<TextLines::Glyph> line, float border);

  // All of the text that is being set; kept so that a running score needs no new memory.
  std::vector<Letter> _letters;
  std::vector<Run> _runs;
  std::vector<Font::Shaped> _glyphs;
  std::vector<float> _advances;  // by byte
  std::vector<char> _breaks;     // by byte: may a line end after it?
  std::vector<Line> _lines;
  std::vector<const Run*> _visible;
};

}  // namespace engine
