#pragma once
#include <array>

#include "base/Fields.h"

namespace game {

// Milestones on a player's way that are reported once in the life of an installation: a member turns true
// when its report has gone out.
struct AFData {
  bool guide_end{};
  bool level_2{}, level_3{}, level_4{}, level_5{}, level_6{}, level_7{}, level_8{};
  bool rate_4_over{}, video_show{}, video_reward{}, round_over_score_2000{};
  bool inningtime_lt_600{}, inningtime_lt_1800{}, inningtime_lt_3000{}, inningtime_lt_3600{},
      inningtime_lt_4800{}, inningtime_lt_6000{}, inningtime_lt_7200{}, inningtime_lt_8400{},
      inningtime_lt_9600{};
  bool round_lt_1{}, round_lt_5{}, round_lt_10{}, round_lt_15{}, round_lt_20{};
  bool bestscore_lt_1{}, bestscore_lt_2{}, bestscore_lt_3{}, bestscore_lt_4{}, bestscore_lt_5{},
      bestscore_lt_6{}, bestscore_lt_7{}, bestscore_lt_10{};
  bool setting_click{}, setting_sound{}, setting_replay_click{};
  bool day1_retention_24h{}, day3_retention_72h{}, day1_retention{}, day3_retention{};
  bool seven_day_sessiontime_400{}, seven_day_sessiontime_600{}, seven_day_sessiontime_800{},
      seven_day_sessiontime_1000{}, seven_day_sessiontime_1200{};
  bool seven_day_active_2{}, seven_day_active_4{}, seven_day_active_6{};
  int seven_day_open_app_count = 0;  // days played in the first week
  bool continious_active_3{}, continious_active_5{}, continious_active_7{};
  std::array<int, 7> continious_active{};  // 1 for each day of the first week with a round
  bool MiniGameUnlock{}, DailyChallengeUnlock{};

  Fields(guide_end, level_2, level_3, level_4, level_5, level_6, level_7, level_8, rate_4_over, video_show,
         video_reward, round_over_score_2000, inningtime_lt_600, inningtime_lt_1800, inningtime_lt_3000,
         inningtime_lt_3600, inningtime_lt_4800, inningtime_lt_6000, inningtime_lt_7200, inningtime_lt_8400,
         inningtime_lt_9600, round_lt_1, round_lt_5, round_lt_10, round_lt_15, round_lt_20, bestscore_lt_1,
         bestscore_lt_2, bestscore_lt_3, bestscore_lt_4, bestscore_lt_5, bestscore_lt_6, bestscore_lt_7,
         bestscore_lt_10, setting_click, setting_sound, setting_replay_click, day1_retention_24h,
         day3_retention_72h, day1_retention, day3_retention, seven_day_sessiontime_400,
         seven_day_sessiontime_600, seven_day_sessiontime_800, seven_day_sessiontime_1000,
         seven_day_sessiontime_1200, seven_day_active_2, seven_day_active_4, seven_day_active_6,
         seven_day_open_app_count, continious_active_3, continious_active_5, continious_active_7,
         continious_active, MiniGameUnlock, DailyChallengeUnlock)
};

}  // namespace game
