/*
 * Holds the settings around the mini games: the list with its unlock numbers and popups, a variant
 * for customised players, and the rewards. MiniGameListStrategy gathers its parts by value, so
 * they can be read without a null check even when nothing was configured. Customised_strategy and
 * the reward structs stand apart from it.
 */
#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

struct Minigames_interstitial_strategy {
  int cooldown_time = 0;
  bool minigame_finish = false;
  bool quit_button = false;
  Fields(cooldown_time, minigame_finish, quit_button)
};

struct Chapter_notice_unlock {
  std::vector<std::string> chapter_list;
  std::vector<std::string> chapter_content;
  // The numbers below count in this unit, score unless another is given.
  std::string unit_type = "score";
  std::vector<int> notice_num;
  std::string default_add_notice_ratio;
  std::vector<int> unlock_num;
  // Spelled radio, while its notice twin is spelled ratio; Customised_strategy repeats both
  // spellings, so code that reads the two structs finds the same names.
  std::string default_add_unlock_radio;
  Fields(chapter_list, chapter_content, unit_type, notice_num, default_add_notice_ratio, unlock_num,
         default_add_unlock_radio)
};

struct First_popup_time {
  // Starts at -1, which no real count can be, so an unset value can be told from a configured 0.
  int steps_after_tutorial = -1;
  int num_level = -1;
  Fields(steps_after_tutorial, num_level)
};

struct Follow_up_popup_time {
  int each_num_cool_start = 0;
  int each_num_warm_start = 0;
  int each_num_round_start_1_step = 0;
  int daily_show_max_times = 0;
  Fields(each_num_cool_start, each_num_warm_start, each_num_round_start_1_step, daily_show_max_times)
};

struct UserConifg {
  First_popup_time first_popup_time;
  Follow_up_popup_time follow_up_popup_time;
  Fields(first_popup_time, follow_up_popup_time)
};

struct Popup_time_strategy {
  // Both kinds of player have the same shape of settings but separate values, so a change for one
  // leaves the other alone.
  UserConifg customized_user;
  UserConifg organic_user;
  Fields(customized_user, organic_user)
};

struct Whatsnew_popup {
  // Empty by default, not "off" as in MiniGameListStrategy, so a test for "off" and a test for
  // "on" both fail on an unset switch.
  std::string function_switch;
  Popup_time_strategy popup_time_strategy;
  Fields(function_switch, popup_time_strategy)
};

// Which mini games there are, when they unlock and when the game tells of them.
struct MiniGameListStrategy {
  std::string function_switch = "off";
  std::string replay_completed_chapter_switch = "off";
  Minigames_interstitial_strategy minigames_interstitial_strategy;
  Chapter_notice_unlock chapter_notice_unlock;
  Whatsnew_popup whatsnew_popup;
  Fields(function_switch, replay_completed_chapter_switch, minigames_interstitial_strategy,
         chapter_notice_unlock, whatsnew_popup)
};

// Other unlock numbers for players who came for a mini game.
struct Customised_strategy {
  std::string customised_switch;
  std::vector<std::string> chapter_list;
  std::vector<int> notice_num;
  std::string default_add_notice_ratio;
  std::vector<int> unlock_num;
  std::string default_add_unlock_radio;
  Fields(customised_switch, chapter_list, notice_num, default_add_notice_ratio, unlock_num,
         default_add_unlock_radio)
};

struct Reward_infoItem {
  std::vector<std::string> reward_id;
  Fields(reward_id)
};

struct Chapter_reward_strategyItem {
  std::string chapter_content;
  Reward_infoItem reward_info;
  Fields(chapter_content, reward_info)
};

// What each chapter gives.
struct ChapterRewardStrategy {
  std::vector<Chapter_reward_strategyItem> chapter_reward_strategy;
  Fields(chapter_reward_strategy)
};

struct MacroRewardStrategy {
  // The inner lists may differ in length or be empty, so each needs its own size check.
  std::vector<std::vector<float>> reward_timing;
  Fields(reward_timing)
};

}  // namespace game
