#pragma once
#include <span>

#include "fonts/Font.h"

namespace engine {

// One glyph as a picture of distances, from which it can be drawn at any size.
struct GlyphPicture {
  static constexpr int LetterSize = 64;  // pixels that one em of the font is drawn in
  static constexpr int Spread = 8;       // pixels around a letter that know their distance
  static constexpr float Border = float(Spread) / LetterSize;  // the same in shares of the font size

  Font* font = nullptr;
  uint32_t glyph = 0;
  int left = 0, top = 0;  // of the upper left corner, in pixels right of and above the glyph's origin
  int width = 0, height = 0;
  Bitmap distances;

  // Its place and size, known before it is drawn. Without size: a space.
  static GlyphPicture Measure(Font& font, uint32_t glyph);
  // Where it lies around the glyph's origin, in shares of the font size.
  Box Bounds() const;
};

// About a millisecond for each glyph and core.
void DrawDistances(std::span<GlyphPicture* const> glyphs);

}  // namespace engine
