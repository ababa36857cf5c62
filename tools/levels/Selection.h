#pragma once
#include <cstdint>
#include <functional>
#include <utility>
#include <vector>

#include "LevelTrial.h"

namespace game {

// A draft that was tried, and how many of a hundred tries a simple player wins.
struct TriedDraft {
  LevelDraft draft;
  int won = 0;
};

// Draws levels and tries them until there are enough of each difficulty, on several cores at once. The result
// depends on nothing but the numbers it is given.
class Selection {
 public:
  struct Band {  // how many levels whose share of wins lies between the two, both included
    int fewestWins = 0, mostWins = 0, levels = 0;
  };
  using Recipe = std::function<LevelDraft(MapMaker&)>;

  Selection(LevelTrial trial, Recipe recipe, uint64_t seed)
      : _trial(trial), _recipe(std::move(recipe)), _seed(seed) {}
  std::vector<std::vector<TriedDraft>> Choose(const std::vector<Band>& bands) const;

 private:
  std::vector<TriedDraft> TryNext(int from, int count, const std::vector<Band>& bands) const;
  TriedDraft Try(int number, const std::vector<Band>& bands) const;
  uint64_t SeedOf(int number) const { return _seed + static_cast<uint64_t>(number); }

  LevelTrial _trial;
  Recipe _recipe;
  uint64_t _seed;
};

}  // namespace game
