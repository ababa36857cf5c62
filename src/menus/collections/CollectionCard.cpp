#include "menus/collections/CollectionCard.h"

#include <fmt/format.h>

#include "host/neighbours/Screens.h"
#include "host/neighbours/Texts.h"
#include "modes/collection/CollectionRegistry.h"
#include "scene/Template.h"
#include "services/dialogs/DialogController.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

bool IsTheme(int item) {
  return CollectionRegistry::Instance().KindOf(item) == CollectionRegistry::Kind::Wallpaper;
}

}  // namespace

engine::Object* CollectionCard::Make(std::string_view from, engine::Object& parent, int item,
                                     bool isCollected) {
  engine::Object* made = engine::Object::Make(engine::Templates::Find(from), &parent);
  if (made) {
    made->Part<CollectionCard>().Set(item, isCollected);
  } else {
    LogHelper::LogError(from == "CollectionTheme" ? "aberror 70 themeItem is null2"
                                                  : "aberror 61 badgeItem is null2");
  }
  return made;
}

void CollectionCard::Set(int item, bool isCollected) {
  _item = item;
  _isCollected = isCollected;
  picture->SetSprite(CollectionRegistry::PictureOf(item, isCollected));
  if (!IsTheme(item)) return;
  picture->Look(isCollected ? "" : "grey");
  lock->Show(!isCollected);
  chosen->Show(item == PlayerProfile::BackgroundId());
}

bool CollectionCard::Operate(std::string_view operation, std::string_view) {
  if (operation != "look") return false;
  if (!_isCollected) {
    Screens::Get().ShowHover(Texts::Get().GetString("140035"), 2);
  } else if (IsTheme(_item)) {
    DialogController::Open("BackGroundSelectionDialog", fmt::format("{} Select", _item));
  } else {
    Reports::Get().Event("Badge_View",
                         engine::Json::Object({{"Location", "collection"}, {"BadgeID", _item}}));
  }
  return true;
}

}  // namespace game
