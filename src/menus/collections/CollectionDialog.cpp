#include "menus/collections/CollectionDialog.h"

#include <algorithm>

#include "buses/Announce.h"
#include "menus/Announcements.h"
#include "menus/collections/CollectionCard.h"
#include "menus/journey/JourneyGuide.h"
#include "scene/Template.h"
#include "scene/World.h"
#include "services/audio/ManagerAudio.h"
#include "services/phone/BoardBanner.h"
#include "state/Announcements.h"
#include "state/neighbours/Reports.h"

using engine::Object;

namespace game {

namespace {

constexpr std::string_view miniGames = "130004";  // their badges come first
constexpr double beforeHand = 0.5;
constexpr int themesInRow = 3;
constexpr engine::Vec2 firstTheme{-316, -264}, themeStep{316, -502};
constexpr float latestGap = 280, themeAsBadge = 0.42f;
constexpr engine::Color unchosen{0.592f, 0.392f, 0.82f};

CollectionRegistry& Registry() { return CollectionRegistry::Instance(); }

}  // namespace

void CollectionDialog::Opened(std::string_view word) {
  size_t space = word.find(' ');
  _entrance = space == word.npos ? word : word.substr(space + 1);
  if (_entrance == "menu") BoardBanner::Hide("journey");
  On<ThemeChosen>(Owner(), [this] { Refresh(); });
  Registry().Seen(Kind::Badge);
  Announce(NewsChanged{});
  Refresh();
  FetchPictures();
  ShowPage(word.starts_with("wallpaper") ? Kind::Wallpaper : Kind::Badge);
  // Whoever has just won his first wallpaper learns that it can lie behind his board.
  if (JourneyProgress::Instance().guide == JourneyGuideStep::ChooseTheme)
    Run(JourneyGuide::Point(beforeHand));
}

// One group after the other; each is seen as soon as it is here.
void CollectionDialog::FetchPictures() {
  Registry().FetchMissing([dialog = engine::Ref(this)] {
    if (!dialog) return;
    dialog->Refresh();
    dialog->FetchPictures();
  });
}

void CollectionDialog::Destroyed() {
  if (_entrance == "menu") BoardBanner::ShowSoon();
}

bool CollectionDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation != "page") return NamedDialog::Operate(operation, argument);
  ShowPage(argument == "wallpaper" ? Kind::Wallpaper : Kind::Badge);
  return true;
}

void CollectionDialog::ShowPage(Kind kind) {
  bool isThemes = kind == Kind::Wallpaper;
  badges->Show(!isThemes);
  themes->Show(isThemes);
  badgeTab->SetSprite(isThemes ? "collection/tab" : "collection/tab-chosen");
  themeTab->SetSprite(isThemes ? "collection/tab-chosen" : "collection/tab");
  badgeTitle->color = isThemes ? unchosen : engine::Color{1, 1, 1};
  themeTitle->color = isThemes ? engine::Color{1, 1, 1} : unchosen;
  if (isThemes) {
    Registry().Seen(Kind::Wallpaper);
    Announce(NewsChanged{});
  }
  newTheme->Show(Registry().IsNew(Kind::Wallpaper));
  Reports::Get().Event(
      "Collection_Viewed",
      engine::Json::Object({{"CurrentTab", isThemes ? "themes" : "medals"}, {"Entrance", _entrance}}));
}

// --- what lies there ---

void CollectionDialog::Refresh() {
  Clear();
  AddTheme(CollectionRegistry::firstWallpaper, true);
  for (auto& item : Registry().Items()) {
    const CollectionItemData* entry = Registry().Find(item.Id);
    if (!entry || item.Id == CollectionRegistry::firstWallpaper) continue;
    Kind kind = Registry().KindOf(item.Id);
    if (kind == Kind::Badge) AddBadge(item.Id, item.IsCollected, entry->GroupName);
    if (kind == Kind::Wallpaper) AddTheme(item.Id, item.IsCollected);
  }
  AddLatest();
}

void CollectionDialog::Clear() {
  _groups.clear();
  for (Object* area : {badgeContent.Get(), themeContent.Get(), latest.Get()})
    while (area->ChildCount() > 0) area->ChildAt(0)->Destroy();
}

void CollectionDialog::AddBadge(int id, bool isCollected, const std::string& group) {
  engine::Ref<Object>& panel = _groups[group];
  if (!panel) {
    panel = Object::Make(engine::Templates::Find("BadgeGroup"), badgeContent.Get());
    if (!panel) return;
    panel->Part<engine::Label>("head/title").SayWords(group);
    if (group == miniGames) panel->ToBack();
  }
  CollectionCard::Make("CollectionBadge", panel->Part("badges"), id, isCollected);
}

void CollectionDialog::AddTheme(int id, bool isCollected) {
  int place = static_cast<int>(themeContent->ChildCount());
  Object* card = CollectionCard::Make("CollectionTheme", *themeContent, id, isCollected);
  if (!card) return;
  int column = place % themesInRow, row = place / themesInRow;
  card->place.anchorMin = card->place.anchorMax = {0.5f, 1};
  card->place.offset = firstTheme + engine::Vec2{themeStep.x * static_cast<float>(column),
                                                 themeStep.y * static_cast<float>(row)};
  themeContent->SetSize({themeContent->Size().x, static_cast<float>(row + 1) * -themeStep.y});
}

void CollectionDialog::AddLatest() {
  constexpr size_t most = 3;
  const auto& items = Registry().Items();
  for (auto item = items.rbegin(); item != items.rend() && latest->ChildCount() < most; ++item) {
    if (!item->IsCollected || !Registry().Find(item->Id)) continue;
    bool isTheme = Registry().KindOf(item->Id) == Kind::Wallpaper;
    float place = static_cast<float>(latest->ChildCount()) - 1;
    Object* shown =
        CollectionCard::Make(isTheme ? "CollectionTheme" : "CollectionBadge", *latest, item->Id, true);
    if (!shown) return;
    shown->SetPosition({place * latestGap, 0});
    if (isTheme) shown->place.scale = {themeAsBadge, themeAsBadge};
  }
}

}  // namespace game
