#include "assets/Pictures.h"

#include <optional>

#include "assets/Files.h"
#include "base/Log.h"

namespace engine {

namespace {
std::optional<SpriteSheet> sheet;
}

const SpriteSheet& Pictures::Sheet() {
  if (!sheet) sheet = SpriteSheet::Open(Files::Folder() / "pictures");
  return *sheet;
}

const Sprite* Pictures::Find(std::string_view name) {
  const Sprite* found = Sheet().Find(name);
  if (!found) Log::Error("{}: there is no such picture", name);
  return found;
}

void Pictures::Reset() { sheet.reset(); }

}  // namespace engine
