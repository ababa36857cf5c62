#include "modes/journey/HardnessPlan.h"

#include <algorithm>

namespace game {

namespace {

constexpr int longestMap = 60;

// How hard each level of a map is, when the settings have no list of exactly that length.
const std::vector<int> hardness20{-6, -6, -3, -3, -5, -3, -3, -4, -3, -1, 0, -2, -1, 0, -1, 1, -2, -1, 0, 1};
const std::vector<int> hardness40{-6, -6, -3, -3, -3, 0, -3, 1, -1, -3, 0,  2, -1, 0,  1, 2,  -1, 0, -2, 2,
                                  2,  4,  -3, -2, 0,  3, -1, 1, 2,  4,  -1, 0, 0,  -2, 3, -1, 0,  1, 2,  4};
const std::vector<int> hardness60{-6, -5, -4, -3, -3, 0, -3, 1, -1, 0, -1, -3, 3, -1, 1,  3, -1, 0, -2, 5,
                                  2,  4,  -1, 0,  6,  0, -1, 3, 2,  1, -1, 4,  2, 6,  -1, 1, 1,  4, 0,  0,
                                  4,  8,  -1, -1, 3,  2, 3,  2, 6,  2, -1, 2,  4, 8,  0,  6, 2,  4, 5,  10};

void TakeUnlessAsLong(std::vector<int>& list, const std::vector<int>& builtIn) {
  if (list.size() != builtIn.size()) list = builtIn;
}

}  // namespace

AttemptHardness AttemptHardness::Read(const Topic& topic) {
  auto plan = topic.Whole<AttemptHardness>("single_lv_control");
  plan.group = topic.CaseId();
  return plan;
}

const std::vector<int>& AttemptHardness::Of(int level, int levelCount) const {
  for (const Special* special : {&specials.easy, &specials.hard})
    if (levelCount == longestMap && std::ranges::count(special->levels, level) > 0) return special->attempts;
  return attempts;
}

MapHardness MapHardness::Read(const Topic& topic) {
  MapHardness plan{.maps = topic.Whole<Maps>("macro_control"),
                   .streaks = topic.Whole<Streaks>("micro_control"),
                   .group = topic.CaseId()};
  TakeUnlessAsLong(plan.maps.of20, hardness20);
  TakeUnlessAsLong(plan.maps.of40, hardness40);
  TakeUnlessAsLong(plan.maps.of60, hardness60);
  return plan;
}

const std::vector<int>& MapHardness::Of(int levelCount) const {
  static const std::vector<int> none;
  for (const std::vector<int>* map : {&maps.of20, &maps.of40, &maps.of60})
    if (std::ssize(*map) == levelCount) return *map;
  return none;
}

}  // namespace game
