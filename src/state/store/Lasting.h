#pragma once

namespace game {

// Values that live as long as the game does, beyond all scenes.
//
//   struct Counters { int rounds = 0; };
//   Counters& My() { return Lasting<Counters>(); }
template <class T>
T& Lasting() {
  static T value;
  return value;
}

}  // namespace game
