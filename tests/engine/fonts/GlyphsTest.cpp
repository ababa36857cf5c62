#include <fmt/format.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <fstream>

#include "fonts/LetterBook.h"

using namespace engine;

TEST(DistanceField, KnowsHowFarTheEdgeIs) {
  constexpr int Fineness = 4, Spread = 8, Size = 48;
  constexpr float Radius = 14, Middle = Size / 2.0f;
  Bitmap disc{Size * Fineness, Size * Fineness, {}};
  for (int y = 0; y < disc.height; ++y) {
    for (int x = 0; x < disc.width; ++x) {
      float away = std::hypot(x + 0.5f - Middle * Fineness, y + 0.5f - Middle * Fineness);
      disc.pixels.push_back(
          static_cast<uint8_t>(std::clamp(Radius * Fineness - away + 0.5f, 0.0f, 1.0f) * 255));
    }
  }
  Bitmap field = DistanceField(disc, Fineness, Spread);
  ASSERT_EQ(field.width, Size);
  for (int x = 0; x < Size; ++x) {
    for (int y = 0; y < Size; ++y) {
      float inside = std::clamp(Radius - std::hypot(x + 0.5f - Middle, y + 0.5f - Middle), -8.0f, 8.0f);
      float known = (field.pixels[size_t(y) * Size + x] - 127.5f) / 127.5f * Spread;
      EXPECT_NEAR(known, inside, 0.15f) << x << ", " << y;
    }
  }
}

TEST(LetterBook, GivesBackWhatWasDrawnAndLivesWithDamage) {
  std::unique_ptr<Font> font = Font::Open("content/fonts/Fredoka-Medium.ttf");
  ASSERT_TRUE(font);
  GlyphPicture first = GlyphPicture::Measure(*font, 40), second = GlyphPicture::Measure(*font, 41);
  GlyphPicture* both[] = {&first, &second};
  DrawDistances(both);
  LetterBook book;
  book.Add(first);
  book.Add(second);

  std::filesystem::path file = std::filesystem::path(testing::TempDir()) / fmt::format("book-{}", getpid());
  auto find = [&](const GlyphPicture& drawn, size_t bytes) {
    std::ofstream(file, std::ios::binary) << book.Bytes().substr(0, bytes);
    GlyphPicture wanted = GlyphPicture::Measure(*font, drawn.glyph);
    return LetterBook::Open(file).Find(wanted) && wanted.distances.pixels == drawn.distances.pixels;
  };
  size_t all = book.Bytes().size();
  EXPECT_TRUE(find(first, all));
  EXPECT_TRUE(find(second, all));
  EXPECT_TRUE(find(first, all - 1));
  EXPECT_FALSE(find(second, all - 1));
  EXPECT_FALSE(find(first, 5));

  // A font of another size: its letter is drawn anew.
  GlyphPicture other = GlyphPicture::Measure(*font, first.glyph);
  other.width += 1;
  EXPECT_FALSE(book.Find(other));
  std::filesystem::remove(file);
}
