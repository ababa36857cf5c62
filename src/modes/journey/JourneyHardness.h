#pragma once
#include <vector>

#include "state/store/StoredValue.h"

namespace game {

// How hard the next level is meant to be. It grows along the map, in waves. Whoever loses again and again
// gets an easier one, whoever always wins a harder one, and a second attempt may differ from the first.
class JourneyHardness {
 public:
  void Load();
  // Of the attempt that begins now.
  int Next(int level, int levelCount, bool isNewLevel, bool isReplay);

  // --- what it is made of, for testers ---
  struct Parts {
    int attempt = 0, place = 0, streak = 0;
    int Sum() const { return attempt + place + streak; }
  };
  const Parts& Last() const { return _last; }
  int WinsInARow() const { return _wins; }
  int LossesInARow() const { return _losses; }

  void Won();
  void Lost();  // or given up
  void BeginAnew();

 private:
  int OfAttempt(int level, int levelCount, bool isNewLevel, bool isReplay);
  int OfStreak(bool isNewLevel, bool isReplay);

  Parts _last;
  StoredTable<std::vector<int>> _attempts{"JOURNEY_CUR_FUUU_LIST"};  // of this level
  StoredValue<int> _attempt{"JOURNEY_CUR_FUUU_INDEX"};
  StoredValue<int> _losses{"JOURNEY_CONTINUOUS_FAIL_COUNT"}, _wins{"JOURNEY_CONTINUOUS_SUCCESS_COUNT"};
  // How far the answers to a streak have got.
  StoredValue<int> _easier{"ContinuousFailListIndex"}, _harder{"ContinuousPassListIndex"};
};

}  // namespace game
