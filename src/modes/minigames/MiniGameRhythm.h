#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"

namespace game {

// Lists of numbers from 1 on, how hard each round is, and how likely a player gets each of them.
struct Rhythms {
  std::vector<std::vector<int>> lists;
  std::vector<int> weights;
  Fields(As(lists, "rhythm_list"), As(weights, "rhythm_weight"))
};

// How hard the next round of a mini game is, from 1 on. The player follows a list of such numbers, drawn when
// he first plays it, and goes one place on with each win. Whoever was sent back to something easier first
// climbs up to his place again.
class MiniGameRhythm {
 public:
  // What the names of its stored values begin with; the name of the game's scene ends them.
  struct Keys {
    std::string_view values, place;
  };
  MiniGameRhythm(Keys keys, int hardest) : _keys(keys), _hardest(hardest) {}

  int Begin(const Rhythms& rhythms);  // a round; tells how hard it is
  void Won(const Rhythms& rhythms);
  int Lost();  // how many times in a row, this one included
  void GoBackTo(int difficulty);

  int LastDifficulty() const;
  int LossesInARow() const;

 private:
  std::string Key(std::string_view name) const;
  int Read(std::string_view name) const;
  void Write(std::string_view name, int value) const;
  std::vector<int> Followed(const Rhythms& rhythms) const;

  Keys _keys;
  int _hardest;
};

}  // namespace game
