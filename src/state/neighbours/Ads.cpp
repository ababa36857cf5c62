#include "state/neighbours/Ads.h"

#include <array>

namespace game {

std::string_view NameOf(VideoReward what) {
  static constexpr std::array<std::string_view, 10> names{"second_chance",
                                                          "B421",
                                                          "B43221",
                                                          "B43221And1Hang",
                                                          "goldblock_first",
                                                          "goldblock_second",
                                                          "dc_play_expired_level",
                                                          "time_limited",
                                                          "time_limited_goldblock",
                                                          "journey_skip"};
  return names.at(static_cast<size_t>(what) - 1);
}

std::string_view NameOf(AdPlace place) {
  static constexpr std::array<std::string_view, 17> names{"round_over",          "replay",
                                                          "round_start",         "dc_level_pass",
                                                          "dc_level_replay",     "dc_level_failed",
                                                          "minigames_pass",      "minigames_fail",
                                                          "minigames_quit",      "events_level_pass",
                                                          "events_level_failed", "events_level_replay",
                                                          "events_level_quit",   "warmstart",
                                                          "coldstart",           "menu_new_game_replay",
                                                          "main_game_replay"};
  return names.at(static_cast<size_t>(place) - 1);
}

}  // namespace game
