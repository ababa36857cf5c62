#include "menus/journey/GiftItem.h"

#include <fmt/format.h>

#include "canvas/Words.h"
#include "motion/Animator.h"
#include "services/dialogs/DialogController.h"
#include "services/dialogs/notices/Hover.h"
#include "state/PlayerProfile.h"

using engine::Words;

namespace game {

namespace {

constexpr int firstBadge = 520000, firstTheme = 510000;
constexpr int readingSeconds = 2;

void Say(const std::string& text) {
  DialogController::Open<Hover>(text, static_cast<engine::Object*>(nullptr), readingSeconds);
}

}  // namespace

std::string GiftItem::PictureOf(int id, bool isCollected) {
  if (id < firstBadge) return fmt::format("collection/theme-{}", id - firstTheme);
  return fmt::format("collection/badge-{}{}", id - firstBadge, isCollected ? "" : "-pale");
}

void GiftItem::Set(int id, bool isCollected, int level, bool isInCollection) {
  _id = id;
  _isCollected = isCollected;
  _level = level;
  _isInCollection = isInCollection;
  picture->SetSprite(PictureOf(id, isCollected));
}

void GiftItem::BecomeCollected() {
  _isCollected = true;
  picture->SetSprite(PictureOf(_id, true));
}

bool GiftItem::Operate(std::string_view operation, std::string_view) {
  if (operation != "gift") return false;
  Tapped();
  return true;
}

void BadgeItem::Tapped() {
  if (IsCollected() && !IsInCollection()) {
    DialogController::Open("CollectionDialog", "badge events");
  } else if (!IsCollected()) {
    Say(IsInCollection() ? Words::Say("140035") : Words::Say("140032", {{"0", std::to_string(Level())}}));
  }
}

// --- wallpapers ---

void ThemeItem::Set(int id, bool isCollected, int level, bool isInCollection) {
  GiftItem::Set(id, isCollected, level, isInCollection);
  bool isInUse = id == PlayerProfile::BackgroundId();
  frame->Show(!isInUse);
  chosen->Show(isInUse);
  lock->Show(!isCollected);
  picture->look = isCollected ? "" : "grey";
}

void ThemeItem::BecomeCollected() {
  GiftItem::BecomeCollected();
  lock->Hide();
  picture->look = "";
  if (auto moves = Owner().Get<engine::Animator>()) moves->Play("collected");
}

void ThemeItem::Tapped() {
  if (IsInCollection() && !IsCollected()) return Say(Words::Say("140035"));
  if (!IsInCollection() && IsCollected()) {
    DialogController::Open("CollectionDialog", "wallpaper events");
    return;
  }
  DialogController::Open("BackGroundSelectionDialog",
                         fmt::format("{} {}", Id(), IsCollected() ? "Select" : "Preview"));
}

}  // namespace game
