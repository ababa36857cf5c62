#include "minigames/lever/Lever.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "scene/Object.h"
#include "services/audio/ManagerAudio.h"

namespace game {

namespace {
constexpr float heardFrom = 4, resting = 0.3f;  // degrees
}

engine::Body& Lever::Beam() const { return Owner().Part<engine::Body>(); }

float Lever::Angle() const {
  float turn = std::fmod(Owner().place.turn, 360.f);
  return turn < 0 ? turn + 360 : turn;
}

bool Lever::IsLevel(float within) const { return Angle() > 360 - within || Angle() < within; }

void Lever::Free() { Beam().isFrozen = false; }
void Lever::Freeze() { Beam().isFrozen = true; }

void Lever::Hold(float degrees) {
  Freeze();
  Owner().place.turn = degrees;
}

// The player hears that he has set it free.
void Lever::EachFrame(double) {
  float turn = Owner().place.turn;
  if (turn < resting && std::exchange(_highest, 0.f) > heardFrom) ManagerAudio::PlaySound("knock");
  _highest = std::max(_highest, turn);
}

}  // namespace game
