#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "state/records/MiniGameType.h"

namespace game {

enum class SpecialKind;

// All that anybody asks of "which mini game is this?". Each has a row in MiniGameFacts.cpp, and only there
// stand the names and numbers under which phones, servers and content know it. They never change.
struct MiniGameFacts {
  MiniGameType game = MiniGameType::None;

  // --- what it is called ---
  std::string_view name;       // in stored keys, in the configuration and in reports
  int number = 0;              // the same in short
  std::string_view reported;   // in the names of reports: "mg_save_car_chapter_start"
  std::string_view onJourney;  // in the journey's levels; "": it never comes between them
  std::string_view title;      // the text that names it to the player

  // --- its content ---
  std::string_view group;                                // what is downloaded for it
  std::string_view scene;                                // the address of its file
  std::string_view sceneName;                            // in stored keys
  std::string_view screen;                               // the object in it that shows the board
  std::string_view music;                                // under its board
  std::string_view pictures;                             // how their names end: "minigame/card-bike"
  std::array<std::string_view, 2> hints{"good", "bad"};  // of two pictures that show how it is played

  // --- how it is played ---
  bool hasLever = true;      // and so levels without end; else a level's rows rise, as many as it has
  std::string_view numbers;  // with a lever: the configuration's topic that tells how hard it is
  bool isRace = false;  // the player has won when he is there; else when he holds out until the time is up
  bool isCollecting = false;     // he needs the special blocks; else only the lever counts
  SpecialKind special{};         // what lies among the blocks when no stack can be read
  bool isWalk = false;           // as long as the character has strength he comes nearer
  bool isOneOfTheFirst = false;  // some reports have other words for those
};
const MiniGameFacts& FactsOf(MiniGameType game);

inline constexpr auto everyMiniGame = [] {
  std::array<MiniGameType, static_cast<size_t>(MiniGameType::Count) - 1> all{};
  for (size_t i = 0; i < all.size(); ++i) all[i] = static_cast<MiniGameType>(i + 1);
  return all;
}();

MiniGameType CurrentMiniGame();                                    // the one whose board is open
std::optional<MiniGameType> MiniGameNamed(std::string_view name);  // in small or large letters
MiniGameType MiniGameOnJourney(std::string_view name);             // None: it is no mini game

// A key under which each game stores a value of its own.
std::string KeyOf(std::string_view key, MiniGameType game);
std::string PictureOf(MiniGameType game, std::string_view kind);  // "minigame/card-bike"

}  // namespace game
