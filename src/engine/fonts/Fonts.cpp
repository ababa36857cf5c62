#include "fonts/Fonts.h"

#include <fmt/format.h>

#include <algorithm>

#include "assets/Files.h"
#include "base/Fields.h"
#include "base/Log.h"
#include "base/Utf8.h"
#include "device/DeviceFonts.h"

namespace engine {

namespace {

// Shows nothing of its own: the end of a line, places where a word may or may not be broken.
bool IsUnseen(char32_t character) {
  return character < ' ' || character == 0xAD || (character >= 0x200B && character <= 0x200F) ||
         character == 0x2060;
}
// Spaces of every width are made from the usual one.
bool IsSpace(char32_t character) {
  return character == 0xA0 || (character >= 0x2000 && character <= 0x200A) || character == 0x202F;
}

bool Knows(const Font& font, char32_t character) {
  return IsUnseen(character) || IsSpace(character) || font.Has(character);
}

template <class Test>
bool AllOf(std::string_view text, Test test) {
  for (size_t at = 0; at < text.size();)
    if (!test(NextCharacter(text, at))) return false;
  return true;
}

bool KnowsAll(const Font& font, std::string_view text) {
  return AllOf(text, [&](char32_t character) { return Knows(font, character); });
}

bool AnyKnows(const std::vector<Font*>& fonts, char32_t character) {
  return std::ranges::any_of(fonts, [&](const Font* font) { return Knows(*font, character); });
}

bool HasLetters(std::string_view text) {
  return !AllOf(text, [](char32_t character) {
    bool isPlainLetter = (character | 0x20) >= 'a' && (character | 0x20) <= 'z' && character < 0x80;
    return !isPlainLetter && character < 0xC0;
  });
}

}  // namespace

Fonts::Fonts(std::filesystem::path folder) : _folder(std::move(folder)) {
  std::string text = Files::ReadFile(Files::Newest(_folder / "fonts.json")).value_or("");
  if (!FromText(text, _list)) Log::Error("{}: expected the list of fonts", (_folder / "fonts.json").string());
}

TextLines Fonts::Layout(std::string_view text, const TextStyle& style, Vec2 box, Vec2 pivot) {
  ChooseFonts(text, style.font);
  if (_chosen.empty()) return _typesetter.Set(text, style, box, pivot, _chosen, _glyphs);
  float size = SizeOf(*_chosen[0], style.font);
  TextStyle fitted = style;
  fitted.size *= size;
  fitted.smallest *= size;
  fitted.lineHeight /= size;
  TextLines lines = _typesetter.Set(text, fitted, box, pivot, _chosen, _glyphs);
  lines.style = style;
  return lines;
}

// A font whose small letters are lower than those of the family's own is set larger.
float Fonts::SizeOf(const Font& font, const std::string& family) {
  auto names = _list.families.find(family);
  if (names == _list.families.end()) return 1;
  for (const std::string& name : names->second) {
    const Font* own = Open(name);
    if (!own) continue;
    if (own == &font) return 1;
    bool isOfFamily = std::ranges::any_of(names->second, [&](auto& other) { return Open(other) == &font; });
    return isOfFamily ? own->SmallHeight() / font.SmallHeight() : 1;
  }
  return 1;
}

bool Fonts::ChooseFrom(const std::vector<std::string>& names, std::string_view text) {
  for (const std::string& name : names) {
    Font* font = Open(name);
    if (!font) continue;
    if (KnowsAll(*font, text)) {
      _chosen = {font};
      return true;
    }
    _chosen.push_back(font);
  }
  return false;
}

bool Fonts::ChooseForHeading(std::string_view text) {
  Font* font = _headings.empty() ? nullptr : Open(_headings);
  if (!font || !KnowsAll(*font, text)) return false;
  _chosen = {font};
  return true;
}

// The one font that has all characters, else as many as have them together. A language's own comes first, but
// a family of a single font looks the same everywhere.
void Fonts::ChooseFonts(std::string_view text, const std::string& family) {
  _chosen.clear();
  if (family == "heading" && ChooseForHeading(text)) return;
  auto ofFamily = _list.families.find(family), ofLanguage = _list.languages.find(_language);
  bool isSameEverywhere = ofFamily != _list.families.end() && ofFamily->second.size() == 1;
  bool hasOwnFonts = ofLanguage != _list.languages.end() && !isSameEverywhere;
  if (hasOwnFonts && HasLetters(text) && ChooseFrom(ofLanguage->second, text)) return;
  if (ofFamily != _list.families.end() && ChooseFrom(ofFamily->second, text)) return;
  // As for Thai with numbers. The fonts of other scripts are large, and a browser would first fetch each one.
  if (AllOf(text, [&](char32_t character) { return AnyKnows(_chosen, character); })) return;
  for (auto& [language, names] : _list.languages)
    if ((language != _language || !HasLetters(text)) && ChooseFrom(names, text)) return;
  Borrow(text);
}

void Fonts::Borrow(std::string_view text) {
  AllOf(text, [&](char32_t character) {
    if (AnyKnows(_chosen, character)) return true;
    auto [place, isNew] = _borrowed.try_emplace(character);
    if (isNew)
      if (auto found = DeviceFonts::Find(character, _language)) {
        auto& font = _fonts[fmt::format("{}:{}", found->file.string(), found->face)];
        if (!font) font = Font::Open(found->file, found->face);
        place->second = font.get();
      }
    if (place->second) _chosen.push_back(place->second);
    return true;
  });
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
