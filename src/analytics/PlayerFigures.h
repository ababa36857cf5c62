#pragma once
#include <string>

#include "base/Fields.h"

namespace game {

// How far the player is and which experiments he is part of, at the moment of an event. The names are those
// that our server knows.
struct PlayerFigures {
  static PlayerFigures Now();

  bool isDebug = false, mayNotify = false;
  std::string customer, customerKind;  // how other services know him
  int day = 0, daysPlayed = 0, growthLevel = 0, abilityGrade = 0, background = 0;
  int bestScore = 0, rounds = 0;
  int dailyLevels = 0, dailyDays = 0;
  int journeyLevels = 0, journeyDays = 0, journeyUnlocked = 0, journeys = 0, journeyWon = 0;

  struct Experiments {
    int growth = 0, dailyUnlock = 0, journeyUnlock = 0, journeyBase = 0, journeyMultiple = 0;
    int journeySingle = 0, journeyScript = 0, journeySpecials = 0, journeyRevive = 0;
  } experiments;

  Fields(As(isDebug, "debug"), As(day, "day"), As(daysPlayed, "active_day_num"),
         As(growthLevel, "growth_level"), As(bestScore, "lt_best_score"), As(rounds, "total_round_classic"),
         As(dailyLevels, "total_round_dc"), As(dailyDays, "dc_active_day_num"), As(mayNotify, "notification"),
         As(journeyLevels, "total_round_events"), As(journeyDays, "events_active_day_num"),
         As(customer, "customer_user_id"), As(customerKind, "customer_user_id_type"),
         As(background, "wallpaper_id"), As(journeyUnlocked, "events_unlock_num"),
         As(journeys, "events_active_num"), As(journeyWon, "events_total_levels"),
         As(abilityGrade, "ability_grade"), As(experiments.dailyUnlock, "dc_unlock_case_id"),
         As(experiments.journeyUnlock, "events_unlock_case_id"),
         As(experiments.growth, "classic_growth_case_id"),
         As(experiments.journeyBase, "events_lv_base_difficulty_case_id"),
         As(experiments.journeyMultiple, "events_multiple_lv_difficulty_strategy_case_id"),
         As(experiments.journeySingle, "events_single_lv_difficulty_strategy_case_id"),
         As(experiments.journeyScript, "events_lv_script_case_id"),
         As(experiments.journeySpecials, "events_special_block_strategy_case_id"),
         As(experiments.journeyRevive, "events_revive_reward_strategy_case_id"))
};

}  // namespace game
