#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"

namespace game {

// Where the game opens and where the way back leads.
struct TrafficControlConfig {
  bool icons_show_switch = false;
  int round_interval = 3;
  bool maingame_shortcut_switch = false;
  std::vector<std::string> shortcut_type_and_priority;
  std::vector<int> daily_show_max_times;
  std::string button_ui;
  bool menu_show_switch = false;
  bool menu_homepage_switch = false;
  int round_start = -1;
  std::vector<std::string> feature_unlock;
  std::string classic_quit;
  std::string classic_gameover_quit;
  std::string event_quit;
  std::string dc_quit;
  std::string minigame_quit;
  Fields(icons_show_switch, round_interval, maingame_shortcut_switch, shortcut_type_and_priority,
         daily_show_max_times, button_ui, menu_show_switch, menu_homepage_switch, round_start, feature_unlock,
         classic_quit, classic_gameover_quit, event_quit, dc_quit, minigame_quit)

  // Whether the game opens on the home page; with a mode unlocked it may do so earlier.
  bool IsShowHomeMainPage() const;
  // Whether there is no other way than the home page, whatever the player just closed.
  bool IsOnlyStartHomeMainPage(std::string_view openType = "") const;
  // Where the next cold start leads after the player left the game from here.
  std::string QuitBackType(std::string_view quitType) const;
};

// The tool box that appears for a while and gives tools for videos.
struct TimeLimitedRewardConfig {
  struct Action {
    int reward_watch_times = 0;
    std::vector<std::string> reward_type;
    std::vector<int> reward_num;
    Fields(reward_watch_times, reward_type, reward_num)
  };

  struct ScoreRangeLineRange {
    std::vector<float> best_score;
    std::vector<int> line_num;
    Fields(best_score, line_num)
  };

  struct When {
    ScoreRangeLineRange score_range_line_range;
    int level_num = 0;
    int round_eliminate_line_num = 0;
    Fields(score_range_line_range, level_num, round_eliminate_line_num)
  };

  struct AppearStrategy {
    When when;
    Action action;
    Fields(when, action)
  };

  struct BoxToast {
    std::string show_switch;
    int not_click_box_interval = 0;
    std::vector<int> not_click_box_round;
    Fields(show_switch, not_click_box_interval, not_click_box_round)
  };

  bool show_switch = false;
  bool force_pop_up_switch = false;
  int force_pop_up_cd = 0;
  float countdown = 0;
  int each_one_time_interval = 180;
  int box_show_location = 0;
  float one_round_max = 3;
  bool replace_switch = false;
  Action GoldAction;
  BoxToast boxToast;
  std::vector<AppearStrategy> appear_strategy;
  Fields(show_switch, force_pop_up_switch, force_pop_up_cd, countdown, each_one_time_interval,
         box_show_location, one_round_max, replace_switch, GoldAction, boxToast, appear_strategy)
};

// What happens to players without a connection.
struct NoConnectionPopupConfig {
  bool IsSwitchOn = false;
  std::string NoPermissionStrategy = "connection_alert_popup";
  std::string AirPlaneMode = "connection_alert_popup";
  std::string CellularWlanOff = "connection_alert_popup";
  std::string NoConnectionWithWifi = "none";
  std::string NoConnectionEnvironment = "none";
  std::string FailToConnectStrategy = "force_quit";
  Fields(IsSwitchOn, NoPermissionStrategy, AirPlaneMode, CellularWlanOff, NoConnectionWithWifi,
         NoConnectionEnvironment, FailToConnectStrategy)
};

}  // namespace game
