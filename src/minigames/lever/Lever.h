#pragma once
#include "physics/Body.h"
#include "scene/Component.h"

namespace game {

// The beam that rests on the stack: rising blocks tilt it. A game reads one number, how far it leans. Its
// object has a Body that turns.
class Lever : public engine::Component {
 public:
  float Angle() const;  // degrees, anticlockwise, from 0 up to 360
  bool IsLevel(float within) const;

  void Free();               // from now on the blocks turn it
  void Freeze();             // as it is
  void Hold(float degrees);  // whatever pushes it, until it is free again: to see what a game makes of it

  void EachFrame(double seconds) override;

 private:
  engine::Body& Beam() const;
  float _highest = 0;  // since it lay on its stop
};

}  // namespace game
