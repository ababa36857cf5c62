#pragma once
#include <string>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// The player grows: cleared rows raise a level, and each level sets the board up in its own way.
struct GrowthPlan {
  // The rows that each level takes. After the last one of the table they go on by a fixed step.
  struct Table {
    std::vector<int> rows, levels;
    Fields(As(rows, "experience_list"), As(levels, "level_list"))
  };
  struct Beyond {
    std::string kind = "const";
    int rows = 20000;
    Fields(As(kind, "function_type"), As(rows, "unit"))
  };
  struct Steps {
    Table table;
    Beyond beyond;
    Fields(As(table, "config_table"), As(beyond, "function_table"))
  };

  struct Rows {
    float sideGapRate = 0;  // how many are empty at both ends
    int atStart = 2;
    Fields(As(sideGapRate, "side_blank_rate"), As(atStart, "initial_line_height"))
  };
  struct Theme {
    std::string picture = "mountain", sound;
    Fields(As(picture, "background_img"), sound)
  };
  struct Mode {
    std::string isOn = "off";
    Fields(As(isOn, "game_switch"))
  };
  struct Modes {
    Mode minigame, challenge, journey;
    Fields(minigame, challenge, journey)
  };
  struct Score {
    float factor = 1;
    Fields(As(factor, "buff_ratio"))
  };
  struct Specials {
    std::string split = "on", gold = "on", rainbow = "off";
    Fields(split, gold, rainbow)
  };
  struct Level {
    int level = 1;
    Rows rows;
    Theme theme;
    Modes modes;
    Score score;
    Specials specials;
    Fields(level, As(rows, "default_difficulty_config"), As(theme, "default_theme_config"),
           As(modes, "default_system_config"), score, As(specials, "special_block_switch"))
  };

  bool isOn = false;
  Steps steps;
  std::vector<Level> levels;
  Fields(isOn, steps, levels)
  static GrowthPlan Read(const Topic& topic);

  int LevelAfter(int clearedRows) const;
  Level SetupAfter(int clearedRows) const;  // beyond the last level that one holds
};
inline RemoteRecord<GrowthPlan> growthPlan{"topic-8idpl9i1r"};

// What holds on the board now: a round keeps the setup with which it began.
class Growth {
 public:
  static const GrowthPlan::Level& Setup();
  static const GrowthPlan::Level& BeginRound(int clearedRows);
};

}  // namespace game
