#pragma once
#include <string>

#include "base/Fields.h"

namespace game {

// What may follow after the player took the offer.
struct Ad_subsequent_reward {
  int max_reward_num = 1;
  double doubleblast_rate = 0;
  std::string second_popup_type = "second_popup_with_board";
  Fields(max_reward_num, doubleblast_rate, second_popup_type)
};

// How the offer for a gold block appears.
enum class eSpecialGoldDialogType {
  image_general,
  animation_general_with_eliminate,
  animation_general_without_eliminate
};

// The offer that a gold block makes when it is cleared.
struct GoldBlockTriggerConfig {
  eSpecialGoldDialogType popup_type = eSpecialGoldDialogType::image_general;
  int goldblock_pre_animation_time = 0;
  std::string animation_show = "UnKnow";
  int block_num_min = 0;
  int popup_num = 0;
  double popup_ctr = 2;
  bool goldblock_noAD_animation_switch = false;
  Ad_subsequent_reward AdSubsequentReward;
  Fields(popup_type, goldblock_pre_animation_time, animation_show, block_num_min, popup_num, popup_ctr,
         goldblock_noAD_animation_switch, AdSubsequentReward)
};

}  // namespace game
