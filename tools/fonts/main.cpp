#include <algorithm>
#include <cstdio>

#include "ContentError.h"
#include "Files.h"
#include "Rows.h"
#include "base/Json.h"
#include "fonts/CutFont.h"
#include "fonts/LetterBook.h"

using namespace tools;
using std::filesystem::path;

// What the texts of a language say, all files together; "" when the game doesn't speak it yet.
static std::string TextsOf(const std::string& language, const path& content) {
  std::string texts;
  if (!exists(content / "texts")) return texts;
  for (auto& file : std::filesystem::directory_iterator(content / "texts")) {
    if (file.path().stem() == language) texts += ReadFile(file.path());
  }
  return texts;
}

// The letters of a font, drawn now so that the player needn't wait for them.
static std::unique_ptr<engine::Font> DrawLetters(const path& file) {
  std::unique_ptr<engine::Font> font = engine::Font::Open(file);
  if (!font) throw ContentError("{}: expected a font", file.string());
  std::vector<engine::GlyphPicture> letters;
  for (uint32_t glyph = 0; glyph < font->GlyphCount(); ++glyph) {
    letters.push_back(engine::GlyphPicture::Measure(*font, glyph));
  }
  std::erase_if(letters, [](const engine::GlyphPicture& letter) { return letter.width == 0; });
  std::vector<engine::GlyphPicture*> all;
  for (engine::GlyphPicture& letter : letters) all.push_back(&letter);
  engine::DrawDistances(all);

  engine::LetterBook book;
  for (const engine::GlyphPicture& letter : letters) book.Add(letter);
  ReplaceFile(path(file).replace_extension(".letters"), book.Bytes());
  return font;
}

// Cuts the font of one line of languages.tsv. Returns the name of its file, "" when the game has no texts for
// it yet.
static std::string CutForTexts(const Row& row, const path& content, const path& into,
                               const std::vector<std::unique_ptr<engine::Font>>& families) {
  const std::string &language = row.Word(0), &whole = row.Word(1);
  std::string texts = TextsOf(language, content);
  if (texts.empty()) return "";
  if (!exists(path(whole))) throw row.Expected("the font of the package " + row.Word(3), whole);
  std::set<char32_t> characters = CharactersOf(texts);
  std::string name = language + ".otf";
  ReplaceFile(into / name,
              CutFont(whole, static_cast<unsigned>(row.Number(2, "a face of the font")), characters));

  std::unique_ptr<engine::Font> cut = engine::Font::Open(into / name);
  for (char32_t character : characters) {
    auto has = [&](const std::unique_ptr<engine::Font>& font) { return font && font->Has(character); };
    if (has(cut) || std::ranges::any_of(families, has)) continue;
    throw row.Expected(fmt::format("a font with U+{:04X}, which the texts use", uint32_t(character)), whole);
  }
  return name;
}

// Letters such as the Polish ones are missing in the first font of a family, and another one of the game has
// them: languages that need them are set in that one throughout.
static void ChooseForLetters(const path& content, const std::vector<std::string>& family,
                             engine::Json& languages) {
  std::vector<std::unique_ptr<engine::Font>> fonts;
  for (const std::string& name : family) fonts.push_back(engine::Font::Open(content / "fonts" / name));
  for (auto& file : std::filesystem::directory_iterator(content / "texts")) {
    std::string language = file.path().stem();
    if (file.path().extension() != ".txt" || !languages[language].IsNull()) continue;
    std::set<char32_t> letters = CharactersOf(ReadFile(file.path()));
    std::erase_if(letters, [](char32_t sign) { return sign < 0xC0 || (sign >= 0x2000 && sign < 0x2100); });
    for (size_t i = 0; i < fonts.size(); ++i) {
      if (!fonts[i] || !std::ranges::all_of(letters, [&](char32_t sign) { return fonts[i]->Has(sign); }))
        continue;
      if (i > 0) languages.Set(language, engine::Json::Array({family[i]}));
      break;
    }
  }
}

static void MakeFonts(const path& content, const path& into) {
  using engine::Json;
  Json list;
  if (!Json::TryParse(ReadFile(content / "fonts/fonts.json"), list)) {
    throw ContentError("{}: expected JSON", (content / "fonts/fonts.json").string());
  }
  std::vector<std::unique_ptr<engine::Font>> families;
  for (auto& file : std::filesystem::directory_iterator(content / "fonts")) {
    path copy = into / file.path().filename();
    if (copy.extension() == ".json" || copy.extension() == ".tsv") continue;
    ReplaceFile(copy, ReadFile(file.path()));
    if (copy.extension() == ".ttf") families.push_back(DrawLetters(copy));
  }

  Json languages = Json::Object();
  for (const Row& row : ReadTable(content / "fonts/languages.tsv")) {
    std::string name = CutForTexts(row, content, into, families);
    if (!name.empty()) languages.Set(row.Word(0), Json::Array({name}));
  }
  std::vector<std::string> title;
  for (const Json& name : list["families"]["title"].Items()) title.push_back(name.AsText());
  ChooseForLetters(content, title, languages);
  list.Set("languages", languages);
  ReplaceFile(into / "fonts.json", list.Pretty());
}

int main(int count, char** words) {
  if (count != 3) {
    fmt::print(stderr, "usage: make_fonts CONTENT FOLDER\n");
    return 2;
  }
  try {
    MakeFonts(words[1], words[2]);
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
