#pragma once
#include <string>

#include "base/Fields.h"

namespace game {

// A row of a mini game's difficulty table: how far the character (X1) and the goal (X2) have come, each a
// band written as a list of two numbers, and two factors "a|b" for each tenth of the time.
struct MiniGameFuuData {
  std::string X1, X2;
  std::string percent_10, percent_20, percent_30, percent_40, percent_50, percent_60, percent_70, percent_80,
      percent_90;
  Fields(X1, X2, percent_10, percent_20, percent_30, percent_40, percent_50, percent_60, percent_70,
         percent_80, percent_90)
};

// How a round of a mini game went, noted at each fifth of its time.
struct MiniGameRunTimeData {
  float man_hp_time = 0, recover_hp_time = 0, man_walking_speed = 0;
  int initial_position = 0;
  float man_location_20pct = 0, man_location_40pct = 0, man_location_60pct = 0, man_location_80pct = 0,
        man_location_100pct = 0;
  float man_hp_20pct = 0, man_hp_40pct = 0, man_hp_60pct = 0, man_hp_80pct = 0, man_hp_100pct = 0;
  float content_location_20pct = 0, content_location_40pct = 0, content_location_60pct = 0,
        content_location_80pct = 0, content_location_100pct = 0;
  float upward_speed_20pct = 0, upward_speed_40pct = 0, upward_speed_60pct = 0, upward_speed_80pct = 0,
        upward_speed_100pct = 0;
  float special_block_distribution_20pct = 0, special_block_distribution_40pct = 0,
        special_block_distribution_60pct = 0, special_block_distribution_80pct = 0,
        special_block_distribution_100pct = 0;
  Fields(man_hp_time, recover_hp_time, man_walking_speed, initial_position, man_location_20pct,
         man_location_40pct, man_location_60pct, man_location_80pct, man_location_100pct, man_hp_20pct,
         man_hp_40pct, man_hp_60pct, man_hp_80pct, man_hp_100pct, content_location_20pct,
         content_location_40pct, content_location_60pct, content_location_80pct, content_location_100pct,
         upward_speed_20pct, upward_speed_40pct, upward_speed_60pct, upward_speed_80pct, upward_speed_100pct,
         special_block_distribution_20pct, special_block_distribution_40pct, special_block_distribution_60pct,
         special_block_distribution_80pct, special_block_distribution_100pct)
};

// What a dialog tells of a mini game's level.
struct MiniGameSkillDescriptionData {
  std::string chapterName, lv, blockType, blockRisingRhythm, walkingSpeed, stamina, laserIntensity;
  Fields(chapterName, lv, blockType, blockRisingRhythm, walkingSpeed, stamina, laserIntensity)
};

}  // namespace game
