#include "TempFolder.h"
#include "fonts/CutFont.h"
#include "fonts/Font.h"

using namespace tools;

class CutFonts : public TempFolder {};

TEST_F(CutFonts, KnowOnlyWhatTheTextsUse) {
  std::filesystem::path whole = "content/fonts/Nunito-ExtraBold.ttf";
  auto cut = [&](unsigned small) {
    ReplaceFile(folder / "cut.ttf", CutFont(whole, 0, CharactersOf("Ещё раз\n消"), small));
    return engine::Font::Open(folder / "cut.ttf");
  };
  std::unique_ptr<engine::Font> font = cut(100);
  ASSERT_TRUE(font);
  for (char32_t used : U"Ещёраз Az09!") EXPECT_TRUE(font->Has(used) || used == 0) << uint32_t(used);
  for (char32_t unused : {U'Ж', U'é', U'消'}) EXPECT_FALSE(font->Has(unused)) << uint32_t(unused);
  EXPECT_LT(std::filesystem::file_size(folder / "cut.ttf"), std::filesystem::file_size(whole) / 3);

  EXPECT_TRUE(cut(3000)->Has(U'Ж'));  // small enough to stay whole
  EXPECT_THROW(CutFont("content/fonts/none.ttf", 0, {}), ContentError);
}
