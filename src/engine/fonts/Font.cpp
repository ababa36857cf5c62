#include "fonts/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb.h>

#include <algorithm>

#include "base/Log.h"
#include "fonts/Owned.h"

namespace engine {

namespace {

// Lives as long as the process: some fonts go only at its very end.
FT_Library FreeType() {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

class FontFile : public Font {
 public:
  bool Read(const std::filesystem::path& file, int index) {
    _data.reset(hb_blob_create_from_file_or_fail(file.c_str()));
    if (!_data) return false;
    unsigned size = 0;
    const char* bytes = hb_blob_get_data(_data.get(), &size);
    FT_Face face = nullptr;
    if (FT_New_Memory_Face(FreeType(), reinterpret_cast<const FT_Byte*>(bytes), size, index, &face) != 0)
      return false;
    _face.reset(face);
    if (!FT_IS_SCALABLE(face)) return false;

    Owned<hb_face_t, hb_face_destroy> shaped(hb_face_create(_data.get(), static_cast<unsigned>(index)));
    _shaper.reset(hb_font_create(shaped.get()));
    _buffer.reset(hb_buffer_create());
    _unit = 1 / static_cast<float>(face->units_per_EM);
    for (char32_t digit = '0'; digit <= '9'; ++digit) {
      hb_position_t advance = hb_font_get_glyph_h_advance(_shaper.get(), FT_Get_Char_Index(face, digit));
      _widestDigit = std::max(_widestDigit, static_cast<float>(advance) * _unit);
    }
    constexpr float usualCapitals = 0.72f, usualSmall = 0.5f;
    auto heightOf = [&](char32_t letter) { return Bounds(FT_Get_Char_Index(face, letter)).size.y; };
    _capitalHeight = Has('H') ? heightOf('H') : usualCapitals;
    _smallHeight = Has('x') ? heightOf('x') : usualSmall;
    return true;
  }

  bool Has(char32_t character) const override { return FT_Get_Char_Index(_face.get(), character) != 0; }
  float CapitalHeight() const override { return _capitalHeight; }
  float SmallHeight() const override { return _smallHeight; }
  float WidestDigit() const override { return _widestDigit; }

  void Shape(std::string_view text, size_t from, size_t to, bool isRightToLeft,
             std::vector<Shaped>& into) override {
    hb_buffer_t* buffer = _buffer.get();
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned>(from),
                       static_cast<int>(to - from));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, isRightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    _features.clear();
    for (size_t space = text.find(' ', from); space < to; space = text.find(' ', space + 1)) {
      // A space is as wide as it is. Some fonts would draw the words beside it together.
      size_t before = space;
      while (before > from && (text[--before] & 0xC0) == 0x80) {
      }
      _features.push_back(
          {HB_TAG('k', 'e', 'r', 'n'), 0, static_cast<unsigned>(before), static_cast<unsigned>(space + 1)});
    }
    hb_shape(_shaper.get(), buffer, _features.data(), static_cast<unsigned>(_features.size()));

    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count; ++i) {
      Vec2 offset{static_cast<float>(places[i].x_offset), static_cast<float>(places[i].y_offset)};
      into.push_back({glyphs[i].codepoint, glyphs[i].cluster, static_cast<float>(places[i].x_advance) * _unit,
                      offset * _unit});
    }
  }

  uint32_t GlyphCount() const override { return static_cast<uint32_t>(_face->num_glyphs); }

  Box Bounds(uint32_t glyph) override {
    if (FT_Load_Glyph(_face.get(), glyph, FT_LOAD_NO_SCALE) != 0) return {};
    const FT_Glyph_Metrics& metrics = _face->glyph->metrics;
    Vec2 topLeft{static_cast<float>(metrics.horiBearingX), static_cast<float>(metrics.horiBearingY)};
    Vec2 size{static_cast<float>(metrics.width), static_cast<float>(metrics.height)};
    return {Vec2{topLeft.x, topLeft.y - size.y} * _unit, size * _unit};
  }

  void Draw(uint32_t glyph, int pixelsPerEm, int originX, int originY, Bitmap& into) override {
    FT_Set_Pixel_Sizes(_face.get(), 0, static_cast<FT_UInt>(pixelsPerEm));
    if (FT_Load_Glyph(_face.get(), glyph, FT_LOAD_NO_HINTING | FT_LOAD_RENDER) != 0) return;
    const FT_GlyphSlot drawn = _face->glyph;
    const int left = originX + drawn->bitmap_left, top = originY - drawn->bitmap_top;
    const int first = std::max(0, -left),
              last = std::min(static_cast<int>(drawn->bitmap.width), into.width - left);
    for (int y = 0; y < static_cast<int>(drawn->bitmap.rows); ++y) {
      if (top + y < 0 || top + y >= into.height || first >= last) continue;
      const uint8_t* row = drawn->bitmap.buffer + ptrdiff_t(y) * drawn->bitmap.pitch;
      std::copy(row + first, row + last,
                into.pixels.begin() + ptrdiff_t(top + y) * into.width + left + first);
    }
  }

 private:
  Owned<hb_blob_t, hb_blob_destroy> _data;
  Owned<FT_FaceRec_, FT_Done_Face> _face;
  Owned<hb_font_t, hb_font_destroy> _shaper;
  Owned<hb_buffer_t, hb_buffer_destroy> _buffer;
  std::vector<hb_feature_t> _features;
  float _unit = 0, _capitalHeight = 0, _smallHeight = 0, _widestDigit = 0;
};

}  // namespace

std::unique_ptr<Font> Font::Open(const std::filesystem::path& file, int face) {
  auto font = std::make_unique<FontFile>();
  if (font->Read(file, face)) return font;
  Log::Error("{}: expected a font; texts are shown in another one", file.string());
  return nullptr;
}

}  // namespace engine
