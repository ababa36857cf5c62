#include "fonts/GlyphPicture.h"

#include <cmath>

#include "base/Worker.h"

namespace engine {

GlyphPicture GlyphPicture::Measure(Font& font, uint32_t glyph) {
  GlyphPicture picture{.font = &font, .glyph = glyph};
  Box bounds = font.Bounds(glyph);
  if (bounds.size.x <= 0 || bounds.size.y <= 0) return picture;
  picture.left = static_cast<int>(std::floor(bounds.min.x * LetterSize)) - Spread;
  picture.top = static_cast<int>(std::ceil(bounds.Max().y * LetterSize)) + Spread;
  picture.width = static_cast<int>(std::ceil(bounds.Max().x * LetterSize)) + Spread - picture.left;
  picture.height = picture.top - static_cast<int>(std::floor(bounds.min.y * LetterSize)) + Spread;
  return picture;
}

Box GlyphPicture::Bounds() const {
  constexpr float Pixel = 1.0f / LetterSize;
  return {Vec2{static_cast<float>(left), static_cast<float>(top - height)} * Pixel,
          Vec2{static_cast<float>(width), static_cast<float>(height)} * Pixel};
}

void DrawDistances(std::span<GlyphPicture* const> glyphs) {
  constexpr int Fineness = 4;  // a letter is drawn this much larger first, so that its distances are exact
  for (GlyphPicture* glyph : glyphs) {
    Bitmap& drawn = glyph->distances;
    drawn.width = glyph->width * Fineness;
    drawn.height = glyph->height * Fineness;
    drawn.pixels.assign(size_t(drawn.width) * drawn.height, 0);
    glyph->font->Draw(glyph->glyph, GlyphPicture::LetterSize * Fineness, -glyph->left * Fineness,
                      glyph->top * Fineness, drawn);
  }
  ForEachAtOnce(glyphs.size(), [&](size_t i) {
    glyphs[i]->distances = DistanceField(glyphs[i]->distances, Fineness, GlyphPicture::Spread);
  });
}

}  // namespace engine
