#include "fonts/Lettering.h"

#include <optional>
#include <string>

#include "assets/Files.h"

namespace engine {

namespace {
std::optional<Fonts> fonts;
std::string language;
std::filesystem::path headingsOfLanguage;
}  // namespace

Fonts& Lettering::All() {
  if (!fonts) {
    fonts.emplace(Files::Folder() / "fonts");
    fonts->SetLanguage(language, headingsOfLanguage);
  }
  return *fonts;
}

void Lettering::SetLanguage(std::string_view code, const std::filesystem::path& headings) {
  language = code;
  headingsOfLanguage = headings;
  if (fonts) fonts->SetLanguage(code, headings);
}

void Lettering::Reset() {
  fonts.reset();
  language.clear();
  headingsOfLanguage.clear();
}

}  // namespace engine
