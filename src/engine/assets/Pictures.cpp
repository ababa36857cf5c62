#include "assets/Pictures.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "assets/Files.h"
#include "assets/Mistakes.h"

namespace engine {

namespace {
std::optional<SpriteSheet> sheet;
std::vector<int> wantedPages;
}  // namespace

const SpriteSheet& Pictures::Sheet() {
  if (!sheet) sheet = SpriteSheet::Open(Files::Folder() / "pictures");
  return *sheet;
}

const Sprite* Pictures::Find(std::string_view name) {
  const Sprite* found = Sheet().Find(name);
  if (!found) {
    Mistakes::Tell("{}: there is no such picture", name);
  } else if (std::ranges::find(wantedPages, found->page) == wantedPages.end()) {
    wantedPages.push_back(found->page);
  }
  return found;
}

std::vector<int> Pictures::TakeWantedPages() { return std::exchange(wantedPages, {}); }

void Pictures::Reset() {
  sheet.reset();
  wantedPages.clear();
}

}  // namespace engine
