#pragma once
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "board/fragments/Fragments.h"
#include "modes/level/LevelScripts.h"

namespace game {

// The configuration writes shares of 1; levels are tuned in whole percents.
inline int Percent(float share) { return static_cast<int>(share * 100); }
inline const std::vector<int> usualLengths = {30, 30, 20, 20};  // the weights of blocks of 1 to 4 cells

// Makes a goal level harder here and easier there. The script has stretches, each for a part of the way to
// the goal, which say how many rows wait, how long blocks are, and when fragments, helping rows and gold
// come.
class DifficultyScript {
 public:
  DifficultyScript() = default;
  // The script of that id; without one the level is neither helped nor hindered.
  DifficultyScript(std::string_view id, std::span<const LevelScript> scripts);

  // The stretch for so many percent of the goal begins. Its helping rows and gold are counted anew.
  void Progressed(int percent);

  int LowestStack() const { return _stretch.lowestStack; }
  std::vector<int> Lengths(std::vector<int> weights) const;

  // --- fragments ---
  bool WantsFragment() const;  // a matter of luck
  std::optional<FragmentDeadItem> DrawFragment();
  int RowsBetweenFragments() const { return _stretch.rowsBetweenFragments; }
  bool HelpsInFragments() const { return _stretch.helpsInFragments == "yes"; }

  // --- helping rows ---
  // The chance in percent, so many rows below the top. There the script may come to the rescue.
  int HelpChance(int usual, int rowsToTop) const;
  void Helped(int rowsToTop, int& rescues);  // counts it if that was one

  // --- gold ---
  float GoldChance() const { return _goldLeft > 0 ? _stretch.goldChance : 0; }
  void GoldMade() { --_goldLeft; }

 private:
  int DrawDifficulty() const;
  std::optional<size_t> Rescue(int rowsToTop) const;  // its place in the lists

  std::vector<ScriptStretch> _stretches;
  ScriptStretch _stretch;  // the one of now
  int _place = -1;
  FragmentDeck _fragments;
  int _goldLeft = 0, _rescuesLeft = 0;
};

}  // namespace game
