#pragma once
#include <map>

#include "board/content/DailyLevels.h"

namespace game {

// All daily levels, and which of them belongs to which day of the year.
class DailyLibrary {
 public:
  static constexpr int lesson = 200'000;  // the level that shows how it is done

  void Load();                // once; what is missing or damaged leaves days without a level
  int IdOn(int day) const;    // the same every year; -1: none
  int PlaceOf(int id) const;  // in the library; -1: it isn't there
  const MapDataItemB* At(int place) const;
  int Count() const { return static_cast<int>(_levels.data_level_config.size()); }

 private:
  MapDataConfigB _levels;
  std::map<int, int> _ids;  // by month and day
};

}  // namespace game
