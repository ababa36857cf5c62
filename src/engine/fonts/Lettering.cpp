#include "fonts/Lettering.h"

#include <optional>

#include "assets/Files.h"

namespace engine {

namespace {
std::optional<Fonts> fonts;
}

Fonts& Lettering::All() {
  if (!fonts) fonts.emplace(Files::Folder() / "fonts");
  return *fonts;
}

void Lettering::Reset() { fonts.reset(); }

}  // namespace engine
