#pragma once
#include "scene/Component.h"

namespace game {

class GamePlayDialog;

// What the round says, and which part of the board's view shows it: a line each. The answer goes back when
// the view has let go of it. What effects show they hear themselves (screen/effects/BlockEffect).
class UIAcceptor : public engine::Component {
 public:
  void Started() override;

 private:
  GamePlayDialog& Board() const;
  void FollowSlide();
  void FollowClears();
  void FollowRound();
};

}  // namespace game
