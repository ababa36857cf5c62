#include "fonts/Lettering.h"

#include <optional>
#include <string>

#include "assets/Files.h"

namespace engine {

namespace {
std::optional<Fonts> fonts;
std::string language;
}  // namespace

Fonts& Lettering::All() {
  if (!fonts) {
    fonts.emplace(Files::Folder() / "fonts");
    fonts->SetLanguage(language);
  }
  return *fonts;
}

void Lettering::SetLanguage(std::string_view code) {
  language = code;
  if (fonts) fonts->SetLanguage(code);
}

void Lettering::Reset() {
  fonts.reset();
  language.clear();
}

}  // namespace engine
