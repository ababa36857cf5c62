#pragma once
#include <array>
#include <string>
#include <string_view>

#include "state/neighbours/MiniGames.h"

namespace game {

inline constexpr std::array everyMiniGame{MiniGameType::Wc, MiniGameType::Laser, MiniGameType::Game3D,
                                          MiniGameType::SaveCar, MiniGameType::FireFighting};

// Where a mini game's content lies, and what it is called. One that only a newer configuration knows passes
// for the first.
struct MiniGameFacts {
  std::string_view scene, group;  // its address, and what has to be on the phone for it
  std::string_view nameId;        // of the text that names it
  std::string_view reported;      // its word in the names of reports
};
const MiniGameFacts& FactsOf(MiniGameType game);

constexpr MiniGameType unknownMiniGame{};

// The one whose board is open; the first one while there is none.
MiniGameType CurrentMiniGame();

// A key under which each game stores a value of its own.
std::string KeyOf(std::string_view key, MiniGameType game);

}  // namespace game
