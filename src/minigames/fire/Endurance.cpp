/*
 * Keeps the seconds that the gull has left, between 0 and the full measure, and sorts their share
 * into states.
 */
#include "minigames/fire/Endurance.h"

#include <algorithm>

namespace game {

Endurance::Endurance(float full, float sip) : _sip(sip) {
  if (full > 0) _full = full;
  _left = _full;
}

void Endurance::Drain(float seconds) { _left = std::max(_left - seconds, 0.f); }
void Endurance::Drink() { _left = std::min(_left + _sip, _full); }

// With 20 as the full measure, 15 is calm, 12 worried, 5 desperate, and only exactly 0 is lost.
Endurance::State Endurance::Now() const {
  constexpr float calm = 0.66f, worried = 0.33f;  // more than that share is left
  if (Share() > calm) return State::Calm;
  if (Share() > worried) return State::Worried;
  return _left > 0 ? State::Desperate : State::Lost;
}

}  // namespace game
