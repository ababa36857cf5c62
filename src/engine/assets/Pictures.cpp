#include "assets/Pictures.h"

#include <algorithm>
#include <filesystem>
#include <optional>
#include <ranges>
#include <utility>

#include "assets/Files.h"
#include "assets/Mistakes.h"

namespace engine {

namespace {
std::optional<SpriteSheet> sheet;
std::vector<std::filesystem::path> opened;  // beside the installed pictures
int changesSeen = 0;
std::vector<int> wantedPages;
// Those that came with a download.
void AddNewPictures() {
  for (const auto& root : std::views::reverse(Files::Roots())) {
    std::filesystem::path folder = root / "pictures";
    bool isNew = root != Files::Folder() && std::ranges::find(opened, folder) == opened.end();
    if (!isNew || !std::filesystem::exists(folder / "pictures.index")) continue;
    sheet->Add(folder);
    opened.push_back(folder);
  }
}

}  // namespace

const SpriteSheet& Pictures::Sheet() {
  if (!sheet) sheet = SpriteSheet::Open(Files::Folder() / "pictures");
  if (int changes = Files::Changes(); std::exchange(changesSeen, changes) != changes) AddNewPictures();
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
  opened.clear();
  changesSeen = 0;
  wantedPages.clear();
}

}  // namespace engine
