#pragma once
#include <string>

#include "board/content/EventLevels.h"

namespace game {

// The levels of one journey, from its shore to its end. Its file comes with the journey's pictures.
class JourneyLevels {
 public:
  // The file of the configured version, or else the first one. Without any, what was read before stays.
  bool Load(int journey);
  int Count() const { return static_cast<int>(_levels.journey_level.size()); }
  const JourneyMapDataItem* At(int index) const;  // from 0

  static std::string PathOf(int journey, int version);

 private:
  JourneyMapDataConfig _levels;
};

}  // namespace game
