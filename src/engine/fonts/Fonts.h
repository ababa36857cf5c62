#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "draw/Text.h"
#include "fonts/GlyphSheets.h"
#include "fonts/Typesetter.h"

namespace engine {

// All lettering of the game. Each family ("title", "body") is a row of fonts: a text is set in the first one
// that knows all its characters, so that no word mixes two hands. Languages with letters of their own have
// fonts of their own, in which all their words are set, so that neighbouring buttons don't mix two hands
// either. Signs that no font of the game has, as a download may bring them, are borrowed from the device.
class Fonts {
 public:
  // Reads fonts.json in the folder. Without it, or without its fonts, texts stay empty and the log says why.
  explicit Fonts(std::filesystem::path folder);

  // Chinese and Japanese share characters that each writes in its own way. A language may have a font file of
  // its own for the family "heading"; a heading with signs that it lacks is set as without it.
  void SetLanguage(std::string_view code, const std::filesystem::path& headings = {}) {
    _language = code;
    _headings = headings;
  }

  // Lays a text out around the pivot of its box: 0, 0 is the box's lower left corner, 1, 1 its upper right.
  TextLines Layout(std::string_view text, const TextStyle& style, Vec2 box, Vec2 pivot = {0.5f, 0.5f});

  GlyphSheets& Glyphs() { return _glyphs; }

 private:
  // What fonts.json says: for each family and for each language the files, in the order in which they are
  // tried.
  struct List {
    std::map<std::string, std::vector<std::string>> families, languages;
    Fields(families, languages)
  };
  void ChooseFonts(std::string_view text, const std::string& family);
  bool ChooseForHeading(std::string_view text);
  bool ChooseFrom(const std::vector<std::string>& names, std::string_view text);
  void Borrow(std::string_view text);
  float SizeOf(const Font& font, const std::string& family);
  Font* Open(const std::string& name);

  std::filesystem::path _folder;
  std::string _language, _headings;
  List _list;
  std::map<std::string, std::unique_ptr<Font>> _fonts;  // null for a damaged file
  std::map<char32_t, Font*> _borrowed;                  // null when the device has none either
  std::vector<Font*> _chosen;
  GlyphSheets _glyphs;
  Typesetter _typesetter;
};

}  // namespace engine
