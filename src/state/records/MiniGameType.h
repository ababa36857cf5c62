#pragma once

namespace game {

// The mini games. Each has one name in the code, and this is it; state/MiniGameFacts tells all else about
// them.
enum class MiniGameType {
  None,  // another mode is played; or it is a game that only a newer configuration knows
  Toilet,
  Laser,
  Glass,
  Bike,
  Fire,
  Count  // how many there are, with None
};

}  // namespace game
