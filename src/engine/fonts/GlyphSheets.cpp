#include "fonts/GlyphSheets.h"

#include <atomic>
#include <cmath>
#include <thread>

namespace engine {

namespace {

constexpr int Width = 1024, Height = 256;
constexpr int Fineness = 4;  // a letter is drawn this much larger, so that its distances are exact

void OnAllCores(size_t count, const std::function<void(size_t)>& work) {
  std::atomic<size_t> next = 0;
  auto help = [&] {
    for (size_t i = next++; i < count; i = next++) work(i);
  };
  std::vector<std::jthread> helpers;
  for (size_t i = 1; i < std::min<size_t>(count, std::thread::hardware_concurrency()); ++i)
    helpers.emplace_back(help);
  help();
}

}  // namespace

const GlyphSheets::Spot& GlyphSheets::Find(Font& font, uint32_t glyph) {
  auto [place, isNew] = _spots.try_emplace({&font, glyph});
  Spot& spot = place->second;
  Box bounds = isNew ? font.Bounds(glyph) : Box{};
  if (bounds.size.x <= 0 || bounds.size.y <= 0) return spot;

  Waiting waiting{.font = &font, .glyph = glyph};
  waiting.left = static_cast<int>(std::floor(bounds.min.x * LetterSize)) - Spread;
  waiting.top = static_cast<int>(std::ceil(bounds.Max().y * LetterSize)) + Spread;
  waiting.width = static_cast<int>(std::ceil(bounds.Max().x * LetterSize)) + Spread - waiting.left;
  waiting.height = waiting.top - static_cast<int>(std::floor(bounds.min.y * LetterSize)) + Spread;
  TakePlace(waiting);

  constexpr float Pixel = 1.0f / LetterSize;
  auto width = static_cast<float>(waiting.width), height = static_cast<float>(waiting.height);
  auto left = static_cast<float>(waiting.left), top = static_cast<float>(waiting.top);
  spot.sheet = waiting.sheet;
  spot.at = {Vec2{left, top - height} * Pixel, Vec2{width, height} * Pixel};
  spot.uv = {{static_cast<float>(waiting.x) / Width, static_cast<float>(waiting.y + waiting.height) / Height},
             {width / Width, -height / Height}};
  _waiting.push_back(std::move(waiting));
  return spot;
}

// Glyphs stand in rows; a full sheet is followed by the next.
void GlyphSheets::TakePlace(Waiting& glyph) {
  if (_x + glyph.width > Width) {
    _x = 0;
    _y += _rowHeight;
    _rowHeight = 0;
  }
  if (_sheet < 0 || _y + glyph.height > Height) {
    _x = _y = _rowHeight = 0;
    if (++_sheet % SheetsOnPage == 0) {
      _pages.push_back(std::make_unique<SpriteSheet::Pixels>(
          SpriteSheet::Pixels{Width, Height, std::vector<uint8_t>(size_t(4) * Width * Height)}));
    }
  }
  glyph.sheet = _sheet;
  glyph.x = _x;
  glyph.y = _y;
  _x += glyph.width;
  _rowHeight = std::max(_rowHeight, glyph.height);
}

void GlyphSheets::Draw(const std::function<void(int page, int firstRow, int rows)>& changed) {
  if (_waiting.empty()) return;
  for (Waiting& glyph : _waiting) {
    Bitmap& drawn = glyph.distances;
    drawn.width = glyph.width * Fineness;
    drawn.height = glyph.height * Fineness;
    drawn.pixels.resize(size_t(drawn.width) * drawn.height);
    glyph.font->Draw(glyph.glyph, LetterSize * Fineness, -glyph.left * Fineness, glyph.top * Fineness, drawn);
  }
  OnAllCores(_waiting.size(), [&](size_t i) {
    _waiting[i].distances = DistanceField(_waiting[i].distances, Fineness, Spread);
  });
  for (const Waiting& glyph : _waiting) {
    std::vector<uint8_t>& page = _pages[glyph.sheet / SheetsOnPage]->rgba;
    for (int y = 0; y < glyph.height; ++y) {
      for (int x = 0; x < glyph.width; ++x) {
        size_t pixel = size_t(glyph.y + y) * Width + glyph.x + x;
        page[pixel * SheetsOnPage + glyph.sheet % SheetsOnPage] =
            glyph.distances.pixels[size_t(y) * glyph.width + x];
      }
    }
    changed(glyph.sheet / SheetsOnPage, glyph.y, glyph.height);
  }
  _waiting.clear();
}

}  // namespace engine
