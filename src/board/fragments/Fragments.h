#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "board/rows/LevelMap.h"

namespace game {

// A piece of board made beforehand: a few rows that rise one after the other and stand together again. Its
// difficulty is the number of slides that the player needs until one of them clears.
struct FragmentDeadItem {
  int index = 0, fragment_difficulty = 0;
  std::string fragment_data;  // a level map
  int line_count = 0;
  Fields(index, fragment_difficulty, fragment_data, line_count)

  std::vector<Row> Rows() const { return LevelMap::Read(fragment_data); }  // the lowest first
};

// The fragments that the game ships, by difficulty.
class Fragments {
 public:
  using Groups = std::map<int, std::vector<FragmentDeadItem>>;
  static void LoadData();  // once, while the game starts; a table that can't be read leaves none
  static const Groups& All();
  static void Reset();
};

// Draws fragments like cards: none comes twice before its difficulty has run out.
class FragmentDeck {
 public:
  // None when there is no fragment of that difficulty.
  std::optional<FragmentDeadItem> Draw(int difficulty);

 private:
  Fragments::Groups _left;
};

}  // namespace game
