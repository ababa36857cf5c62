/*
 * Moves the puffin between edge and light at a speed that fits the given time: 420 units in 6
 * seconds make 70 a second.
 */
#include "minigames/bike/Ride.h"

#include <algorithm>

namespace game {

void Ride::SetSeconds(float seconds) {
  if (seconds > 0) _speed = (light - edge) / seconds;
}

float Ride::Share() const { return std::clamp((_at - edge) / (light - edge), 0.0f, 1.0f); }

Ride::Doing Ride::Move(float lever, float seconds) {
  if (RollsAt(lever)) {
    // Asked before the step, so he may pass the edge by one step and falls in the next call.
    if (_at <= edge) return Doing::Falls;
    _at -= _speed * seconds;
    return Doing::RollsBack;
  }
  if (_at < light) {
    _at += _speed * seconds;
    return Doing::Rides;
  }
  return IsLevel(lever) ? Doing::Waits : Doing::Treads;
}

}  // namespace game
