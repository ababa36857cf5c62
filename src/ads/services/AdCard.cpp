/*
 * Builds the pretended ads on screen from templates and collects what the player presses on them.
 * Operate stores a press until Takes asks for it, so several presses of one button before that
 * count as one. Both ways of opening return an empty reference if the template doesn't exist.
 */
#include "ads/services/AdCard.h"

#include <cmath>

#include "scene/Template.h"

namespace game {

using namespace engine;

namespace {

Ref<Object> Make(std::string_view name) {
  if (!Templates::Exists(name)) return {};
  Object* card = Object::Make(Templates::Find(name));
  if (card) card->KeepAcrossScenes();
  return card;
}

}  // namespace

Ref<AdCard> AdCard::Open(std::string_view unit, std::string_view place, bool isVideo) {
  Ref<Object> made = Make("AdCard");
  if (!made) return {};
  AdCard& card = made->Part<AdCard>();
  card.title->SayWords(isVideo ? "ad-video" : "ad-between");
  card.unit->Say(unit);
  card.place->Say(place);
  card.earn->Show(isVideo);
  return card;
}

// Rounded up, so 2.1 seconds show as 3 and 0 appears only when the time is over.
void AdCard::ShowLeft(double seconds) { left->Say(std::to_string(static_cast<int>(std::ceil(seconds)))); }

bool AdCard::Operate(std::string_view operation, std::string_view) {
  _pressed.emplace(operation);
  return true;
}

Ref<Object> AdCard::OpenBanner(std::string_view unit, std::function<void()> clicked) {
  Ref<Object> card = Make("BannerCard");
  if (!card) return {};
  card->GetBelow<Label>()->SayWords("ad-banner", {{"0", std::string(unit)}});
  card->GetBelow<Button>()->tapped = std::move(clicked);
  return card;
}

}  // namespace game
