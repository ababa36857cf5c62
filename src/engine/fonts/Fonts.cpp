#include "fonts/Fonts.h"

#include <fstream>
#include <iterator>

#include "assets/Files.h"
#include "base/Fields.h"
#include "base/Log.h"
#include "base/Utf8.h"

namespace engine {

namespace {

bool HasAll(const Font& font, std::string_view text) {
  for (size_t at = 0; at < text.size();) {
    char32_t character = NextCharacter(text, at);
    if (character != '\n' && !font.Has(character)) return false;
  }
  return true;
}

}  // namespace

Fonts::Fonts(std::filesystem::path folder) : _folder(std::move(folder)) {
  std::ifstream in(Files::Newest(_folder / "fonts.json"));
  std::string text{std::istreambuf_iterator<char>(in), {}};
  if (!FromText(text, _list)) Log::Error("{}: expected the list of fonts", (_folder / "fonts.json").string());
}

TextLines Fonts::Layout(std::string_view text, const TextStyle& style, Vec2 box, Vec2 pivot) {
  ChooseFonts(text, style.font);
  return _typesetter.Set(text, style, box, pivot, _chosen, _glyphs);
}

// The one font that has all characters, else every font there is.
void Fonts::ChooseFonts(std::string_view text, const std::string& family) {
  _chosen.clear();
  auto findIn = [&](const std::vector<std::string>& names) {
    for (const std::string& name : names) {
      Font* font = Open(name);
      if (!font) continue;
      if (HasAll(*font, text)) {
        _chosen = {font};
        return true;
      }
      _chosen.push_back(font);
    }
    return false;
  };
  auto ofFamily = _list.families.find(family), ofLanguage = _list.languages.find(_language);
  if (ofFamily != _list.families.end() && findIn(ofFamily->second)) return;
  if (ofLanguage != _list.languages.end() && findIn(ofLanguage->second)) return;
  for (auto& [language, names] : _list.languages) {
    if (language != _language && findIn(names)) return;
  }
}

Font* Fonts::Open(const std::string& name) {
  auto [place, isNew] = _fonts.try_emplace(name);
  std::unique_ptr<Font>& font = place->second;
  if (isNew) {
    std::filesystem::path file = Files::Newest(_folder / name);
    font = Font::Open(file);
    if (font) _glyphs.Know(*font, LetterBook::Open(file.replace_extension(".letters")));
  }
  return font.get();
}

}  // namespace engine
