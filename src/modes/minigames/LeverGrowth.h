#pragma once
#include <string>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// How the numbers of the games with a lever grow from step to step: ratios for the first steps, and limits.
struct TimeGrowth {
  std::vector<float> seconds, walk, stamina, recovery;
  int mostSeconds = 0;
  float mostWalk = 0, leastStamina = 0, leastRecovery = 0;
  Fields(As(seconds, "countdown_time_ratio"), As(mostSeconds, "countdown_max"),
         As(walk, "bob_walking_time_ratio"), As(mostWalk, "bob_walking_time_max"),
         As(stamina, "bob_hp_time_ratio"), As(leastStamina, "bob_hp_time_min"),
         As(recovery, "recover_hp_time_radio"), As(leastRecovery, "recover_hp_time_min"))
};
struct SpeedGrowth {
  std::vector<float> ratios;
  float most = 0;
  Fields(As(ratios, "upward_speed_ratio"), As(most, "upward_speed_max"))
};
struct SpecialsGrowth {
  std::vector<float> ratios;
  float most = 0;
  Fields(As(ratios, "distribution_ratio"), As(most, "distribution_max"))
};

// From level to level. The later a game comes, the more levels it has.
struct LevelGrowth {
  struct Count {
    int first = 1, more = 0, most = 1;
    Fields(As(first, "lv_num_initi"), As(more, "lv_num_add"), As(most, "lv_num_max"))
  };
  struct Mode {
    std::string name;  // changes nothing: the place in the list counts
    SpeedGrowth speed;
    SpecialsGrowth specials;
    Fields(As(name, "game_mode"), As(speed, "upward_speed_strategy_lv_adjust"),
           As(specials, "special_block_strategy_lv_adjust"))
  };
  Count levels;
  TimeGrowth times;
  std::vector<Mode> modes;  // see LeverCommon
  Fields(As(levels, "lv_num_strategy"), As(times, "time_factor_strategy_lv_adjust"),
         As(modes, "game_mode_lv_adjust"))

  static const LevelGrowth& Now();  // between the journey's levels it is another one
};

// From each game to the next in the player's order.
struct PlaceGrowth {
  struct Mode {
    std::string name;  // as there
    SpeedGrowth speed{.most = 0.55f};
    SpecialsGrowth specials{.most = 0.5f};
    Fields(As(name, "game_mode"), As(speed, "upward_speed_strategy_chapter_adjust"),
           As(specials, "special_block_strategy_chapter_adjust"))
  };
  TimeGrowth times{.mostSeconds = 90, .mostWalk = 25};
  std::vector<Mode> modes;
  Fields(As(times, "time_factor_strategy_chapter_adjust"), As(modes, "game_mode_chapter_adjust"))

  static const PlaceGrowth& Now();
};

}  // namespace game
