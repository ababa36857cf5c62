#include "menus/journey/SkipOffer.h"

#include "modes/journey/InsertedRound.h"
#include "scene/Object.h"

namespace game {

void SkipOffer::Show(engine::Object& skipButton, engine::Object& wayOn, engine::Object& videoMark) {
  constexpr float besideSkip = -165, widthBesideSkip = 460;
  _isOpen = InsertedRound::Instance().IsOn() && InsertedRound::MaySkip();
  skipButton.Show(_isOpen);
  if (!_isOpen) return;
  wayOn.SetPosition({besideSkip, wayOn.Position().y});
  wayOn.SetSize({widthBesideSkip, wayOn.Size().y});
  videoMark.Show(InsertedRound::SkipShowsVideo());
  InsertedRound::SkipOffered();
}

void SkipOffer::Take() {
  InsertedRound::Skip();
  _isOpen = false;
}

void SkipOffer::PageGoes() {
  if (_isOpen) InsertedRound::SkipRefused();
}

}  // namespace game
