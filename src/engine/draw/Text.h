#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/Fields.h"
#include "base/Vec.h"

namespace engine {

enum class Align { Start, Center, End };

// How a piece of text looks. The upper half of each line has the colour `top`, from there it runs to
// `bottom`.
struct TextStyle {
  std::string font = "title";  // "title" or "body"; each brings its fallbacks for the other scripts
  float size = 40;             // canvas units
  float smallest = 0;          // above 0: the text shrinks down to this size until it fits its box
  Align across = Align::Center, up = Align::Center;
  bool wraps = false;
  float lineHeight = 1.15f;
  float spacing = 0;
  bool evenDigits = false;  // each digit gets the same width, so that a running counter stands still
  Color top, bottom;
  float outline = 0;  // width in canvas units
  Color outlineColor{0.09f, 0.22f, 0.36f, 1};
  // The letters stand on a solid edge of this height, as the buttons do.
  float lip = 0;
  Color lipColor{0.957f, 0.412f, 0.29f, 1};
  Vec2 shadow;  // offset in canvas units; none when both are 0
  float shadowSoftness = 0;
  Color shadowColor{0.09f, 0.22f, 0.36f, 0.35f};
  Fields(font, size, smallest, across, up, wraps, lineHeight, spacing, evenDigits, top, bottom, outline,
         outlineColor, lip, lipColor, shadow, shadowSoftness, shadowColor)
  bool operator==(const TextStyle&) const = default;
};

// A shaped text: where each glyph lies, ready to be drawn again and again. Made by Fonts, drawn by Painter.
struct TextLines {
  struct Glyph {
    int sheet = 0;
    Box uv;             // on the page of that sheet
    Box at;             // canvas units, relative to the pivot of the box that the text was laid into
    uint32_t from = 0;  // first byte of the source text that this glyph shows
    float baseline = 0;            // of its line
    float middle = 0, bottom = 0;  // of its line's letters: between them the colour runs
  };
  std::vector<Glyph> glyphs;
  Vec2 size;           // what the lines really cover
  float fontSize = 0;  // after shrinking
  TextStyle style;
};

}  // namespace engine
