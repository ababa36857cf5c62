#pragma once
#include <optional>

#include "board/rules/Block.h"
#include "canvas/Image.h"
#include "canvas/Label.h"
#include "screen/effects/EffectPool.h"

namespace game {

// How many blocks of a kind are still to be collected, above the board. What the player clears flies here,
// each kind in its own way, and only then the number falls.
class GoalCounter : public engine::Component {
 public:
  engine::Ref<engine::Object> body;
  engine::Ref<engine::Image> picture;
  engine::Ref<engine::Label> number;
  Fields(body, picture, number)

  void Created() override;
  void Destroyed() override;
  void Set(SpecialKind kind, int count);  // unseen until it appears
  SpecialKind Kind() const { return _kind; }
  bool IsFilled() const { return _isFilled; }  // all are here, and the player has seen it

 private:
  void Appear();
  void Fly(const Block& cleared, const engine::Vec2& from);
  void Arrive();
  void Count();
  void ShowFilled();

  SpecialKind _kind{};
  int _left = 0;  // as the player sees it
  bool _isFilled = false;
  std::optional<EffectPool> _flights, _landings;
};

}  // namespace game
