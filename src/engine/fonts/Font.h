#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string_view>
#include <vector>

#include "base/Vec.h"
#include "fonts/DistanceField.h"

namespace engine {

// One font file. All lengths are shares of the font size, with y upwards from the line the letters stand on.
class Font {
 public:
  struct Shaped {
    uint32_t glyph;
    uint32_t from;  // first byte of the text that it shows
    float advance;
    Vec2 offset;
  };

  // Null, and a line in the log, when the file is missing or damaged. `face` counts the fonts in a
  // collection.
  static std::unique_ptr<Font> Open(const std::filesystem::path& file, int face = 0);
  virtual ~Font() = default;

  virtual bool Has(char32_t character) const = 0;
  virtual float CapitalHeight() const = 0;
  virtual float SmallHeight() const = 0;  // of an x
  virtual float WidestDigit() const = 0;
  // Turns bytes `from` to `to` of a text into glyphs: joined, ligated and with their marks in place, from
  // left to right as they are seen.
  virtual void Shape(std::string_view text, size_t from, size_t to, bool isRightToLeft,
                     std::vector<Shaped>& into) = 0;
  virtual uint32_t GlyphCount() const = 0;
  virtual Box Bounds(uint32_t glyph) = 0;
  // Draws the glyph onto the middle of nothing: `origin` is where its own origin lies, in pixels from the
  // upper left.
  virtual void Draw(uint32_t glyph, int pixelsPerEm, int originX, int originY, Bitmap& into) = 0;
};

}  // namespace engine
