#include "menus/journey/ThemeItem.h"

#include <fmt/format.h>

#include "modes/collection/CollectionRegistry.h"
#include "motion/Animator.h"
#include "services/dialogs/DialogController.h"
#include "state/PlayerProfile.h"

namespace game {

void ThemeItem::Set(int theme, bool isCollected) {
  _theme = theme;
  _isCollected = isCollected;
  picture->SetSprite(CollectionRegistry::PictureOf(theme, isCollected));
  picture->Look(isCollected ? "" : "grey");
  lock->Show(!isCollected);
  bool isInUse = theme == PlayerProfile::BackgroundId();
  frame->Show(!isInUse);
  chosen->Show(isInUse);
}

void ThemeItem::BecomeCollected() {
  _isCollected = true;
  lock->Hide();
  picture->Look("");
  if (auto moves = Owner().Get<engine::Animator>()) moves->Play("collected");
}

bool ThemeItem::Operate(std::string_view operation, std::string_view) {
  if (operation != "gift") return false;
  if (_isCollected) {
    DialogController::Open("CollectionDialog", "wallpaper events");
  } else {
    DialogController::Open("BackGroundSelectionDialog", fmt::format("{} Preview", _theme));
  }
  return true;
}

}  // namespace game
