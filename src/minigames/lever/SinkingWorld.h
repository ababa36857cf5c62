#pragma once
#include "base/Vec.h"
#include "scene/Component.h"

namespace game {

// In a game with a lever the world sinks along a high stack, with lever, character and all. The player sinks
// along, so what he sees is a stack that rises. Sits on the stack's object, "BlocksCanvas".
class SinkingWorld : public engine::Component {
 public:
  static constexpr float unit = 192;  // of the canvas, to a metre: the screen is ten metres high

  float speed = 0;      // metres a second
  bool isHeld = false;  // by the game, so that a danger doesn't grow
  bool climbs = false;  // back up: the round is won

  void Created() override;
  void EachFrame(double seconds) override;

 private:
  float _home = 0;
  double _sunk = 0;  // canvas units
};

}  // namespace game
