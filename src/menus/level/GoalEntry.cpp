#include "menus/level/GoalEntry.h"

#include "buses/Announce.h"
#include "menus/Announcements.h"
#include "menus/level/GoalPicture.h"
#include "motion/Tween.h"

namespace game {

using namespace engine;

void GoalEntry::Set(SpecialKind kind, int count) {
  _kind = kind;
  GoalPicture::Show(*icon, kind);
  number->Say(std::to_string(count));
  number->Owner().Show(count > 0);
  done->Show(count <= 0);
}

void GoalEntry::FlyTo(Vec2 screenPosition) {
  constexpr float seconds = 0.5f, bow = 216;
  Vec2 from = Owner().Position(), to = Owner().Parent()->FromScreen(screenPosition);
  Vec2 through = (from + to) * (1 / 3.0f) + Vec2{bow, 0};
  Start(Tween::Scale(Owner(), 0.55f, seconds));
  Start(Tween::Along(Owner(), Path::Smooth({from, through, to}), seconds).With(Ease::Linear).Then([this] {
    SpecialKind kind = _kind;
    Owner().Destroy();
    Announce(GoalLanded{kind});
  }));
}

}  // namespace game
