#pragma once
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// How much harder each further attempt at a level is than the first. The longest maps have easy and very hard
// levels of their own.
struct AttemptHardness {
  struct Special {
    std::vector<int> levels, attempts;
    Fields(As(levels, "lv_id"), As(attempts, "fuuu_target_adjust_add"))
  };
  struct Specials {
    Special easy, hard;
    Fields(easy, As(hard, "super_hard"))
  };
  std::vector<int> attempts;
  Specials specials;
  int group = 0;  // of the experiment with them
  Fields(As(attempts, "base_fuuu_target_adjust_add"), As(specials, "special_fuuu_target_adjust_add"), group)

  const std::vector<int>& Of(int level, int levelCount) const;
  static AttemptHardness Read(const Topic& topic);
};
inline RemoteRecord<AttemptHardness> attemptHardness{"topic-8qfuiyo42"};

// How hard each place on a map is, and how that gives way after losses and grows after wins.
struct MapHardness {
  struct Maps {
    std::vector<int> of20, of40, of60;  // levels
    Fields(As(of20, "lv_fuuu_target_1"), As(of40, "lv_fuuu_target_2"), As(of60, "lv_fuuu_target_3"))
  };
  struct Wins {
    int first = 0;  // so many in a row make a difference
    std::vector<int> harder;
    Fields(As(first, "continue_pass_times"), As(harder, "continue_pass_fuuu_target_adjust_add"))
  };
  struct Losses {
    int first = 0;
    std::vector<int> easier;
    Fields(As(first, "continue_fail_times"), As(easier, "continue_fail_fuuu_target_adjust_add"))
  };
  struct Streaks {
    Wins wins;
    Losses losses;
    Fields(As(wins, "continue_pass"), As(losses, "continue_fail"))
  };
  Maps maps;
  Streaks streaks;
  int group = 0;  // of the experiment with them
  Fields(maps, streaks, group)

  const std::vector<int>& Of(int levelCount) const;  // by level; empty for a map of another length
  static MapHardness Read(const Topic& topic);
};
inline RemoteRecord<MapHardness> mapHardness{"topic-8qfuhudv1"};

}  // namespace game
