/*
 * Holds the settings of player growth under one switch, in two parts: what each level costs, and
 * how the board is set up on it. The costs come from a table and, beyond it, from a function. The
 * board setups form a list whose entries carry their own level number, so the position in the list
 * need not be the level.
 */
#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

// Two separate lists, not a list of pairs, so a row added to one needs its partner in the other.
struct GrowthConfigTable {
  std::vector<int> experience_list;
  std::vector<int> level_list;
  Fields(experience_list, level_list)
};

struct GrowthFunctionTable {
  std::string function_type = "const";
  // A whole number, so a fractional step cannot be given.
  int unit = 20000;
  Fields(function_type, unit)
};

// How many lines each level takes; beyond the table the function goes on.
struct GrowthExperienceLevelTable {
  GrowthConfigTable config_table;
  GrowthFunctionTable function_table;
  Fields(config_table, function_table)
};

struct GrowthDefaultDifficultyConfig {
  float side_blank_rate = 0;
  int initial_line_height = 2;
  Fields(side_blank_rate, initial_line_height)
};

struct GrowthDefaultThemeConfig {
  std::string background_img = "mountain";
  std::string sound;
  Fields(background_img, sound)
};

// A struct around one string, because in the data game_switch sits one step down, under minigame.
struct GrowthDefaultSystemConfigMinigame {
  std::string game_switch = "off";
  Fields(game_switch)
};

struct GrowthDefaultSystemConfigChallenge {
  std::string game_switch = "off";
  Fields(game_switch)
};

struct GrowthDefaultSystemConfigJourney {
  std::string game_switch = "off";
  Fields(game_switch)
};

struct GrowthDefaultSystemConfig {
  GrowthDefaultSystemConfigMinigame minigame;
  GrowthDefaultSystemConfigChallenge challenge;
  GrowthDefaultSystemConfigJourney journey;
  Fields(minigame, challenge, journey)
};

struct GrowthScore {
  // As a multiplier, 1 leaves a score as it is.
  float buff_ratio = 1;
  Fields(buff_ratio)
};

// An unset struct is not all off: split and gold start on, and rainbow starts off.
struct GrowthSpecialBlockSwitch {
  std::string split = "on";
  std::string gold = "on";
  std::string rainbow = "off";
  Fields(split, gold, rainbow)
};

// What the board looks like on one level.
struct GrowthLevelConfigTable {
  int level = 1;
  GrowthDefaultDifficultyConfig default_difficulty_config;
  GrowthDefaultThemeConfig default_theme_config;
  GrowthDefaultSystemConfig default_system_config;
  GrowthScore score;
  GrowthSpecialBlockSwitch special_block_switch;
  Fields(level, default_difficulty_config, default_theme_config, default_system_config, score,
         special_block_switch)
};

// The player grows: cleared lines raise a level, and each level sets the board up in its own way.
struct GrowthStrategyConfig {
  bool growth_switch = false;
  // Written with game:: because the member takes over the name of its type inside this struct.
  game::GrowthExperienceLevelTable GrowthExperienceLevelTable;
  std::vector<GrowthLevelConfigTable> GrowthLevelConfigTables;
  Fields(growth_switch, GrowthExperienceLevelTable, GrowthLevelConfigTables)
};

}  // namespace game
