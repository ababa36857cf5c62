#pragma once
#include "canvas/Image.h"
#include "canvas/Label.h"

namespace game {

enum class SpecialKind;

// One of a level's goals inside a dialog: a picture with the number to collect, or a check mark when nothing
// is missing any more.
class GoalEntry : public engine::Component {
 public:
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Label> number;
  engine::Ref<engine::Object> done;
  Fields(icon, number, done)

  void Set(SpecialKind kind, int count);  // to collect, or still missing
  SpecialKind Kind() const { return _kind; }
  // Flies to its counter above the board, which appears then, and is gone.
  void FlyTo(engine::Vec2 screenPosition);

 private:
  SpecialKind _kind{};
};

}  // namespace game
