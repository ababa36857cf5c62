/*
 * Reads the settings for menus, the result page, the timed reward box, the rating prompt,
 * notifications and the bundle download. The getters return fresh values and keep nothing. Where a
 * text has a fallback, it stands beside the path, and its choice decides how a topic without that
 * member behaves. Some failed reads are logged or answered with a known value put in place.
 */
#include "base/Log.h"
#include "host/PlatformBridge.h"
#include "host/beans/Menus.h"
#include "host/beans/Notifications.h"
#include "host/beans/Rating.h"
#include "host/topics/Topic.h"
#include "host/topics/VantorManager.h"

namespace game {

// The fallback is the very text looked for, so a topic without a ui_type counts as having the
// button.
bool VantorManager::IsMenuTypeHaveButton() {
  return Topic("slqyr-6o51b122k").Text("ui/ui_type", "with_button") == "with_button";
}
// The one layout that says "journey" in its name is the one without the large button.
bool VantorManager::IsHomePageWithBigJourneyBtn() {
  constexpr std::string_view small = "journey_big_button_menu";
  // Here the fallback is the layout without the large button, so a missing ui_type gives false. A
  // layout name not known here gives true.
  return Topic("slqyr-6o51b122k").Text("ui/ui_type", small) != small;
}

TrafficControlConfig VantorManager::GetResultPageConfig() {
  Topic topic("jrypr-1anc2nuzr");
  Topic tips = topic / "shortcut_icons_strategy" / "maingame_shortcut_control";
  Topic home = topic / "menu_homepage_switch" / "show_time_version2.0", quit = home / "quit_and_back";
  // Without a value from the topic, classic_quit, event_quit, dc_quit and minigame_quit each fall
  // back to the text their own name begins with, while classic_gameover_quit falls back to
  // "homepage".
  TrafficControlConfig config{
      .icons_show_switch = topic.IsOn("shortcut_icons_strategy/result_page_shortcut_show_switch"),
      .maingame_shortcut_switch = tips.IsOn("maingame_shortcut_switch"),
      .button_ui = topic.Text("continue_button_ui/button_ui", "triangle"),
      .menu_show_switch = topic.IsOn("menu_show_switch/show_switch"),
      .menu_homepage_switch = topic.IsOn("menu_homepage_switch/homepage_switch"),
      .classic_quit = quit.Text("classic_quit", "classic"),
      .classic_gameover_quit = quit.Text("classic_gameover_quit", "homepage"),
      .event_quit = quit.Text("event_quit", "event"),
      .dc_quit = quit.Text("dc_quit", "dc"),
      .minigame_quit = quit.Text("minigame_quit", "minigame")};
  tips.Read("round_interval", config.round_interval);
  tips.ReadTogether(
      TopicMember{
          "shortcut_type_and_priority", config.shortcut_type_and_priority, {"shortcut_dc_incomplete"}},
      TopicMember{"daily_show_max_times", config.daily_show_max_times, {3}});
  home.Read("first_show_time/round_start", config.round_start);
  home.Read("first_show_time/feature_unlock", config.feature_unlock, {"dc", "event", "minigame"});
  return config;
}

TimeLimitedRewardConfig VantorManager::GetTimeLimitedRewardConfig() {
  Topic topic("topic-8wpy9xzq5");
  // Called for appear_strategy, boxToast and GoldAction; a failure of the other reads goes by
  // without an entry from here.
  auto report = [](std::string_view member) {
    engine::Log::Error("vt配置解析TIME_LIMITED_REWARD的{}失败", member);
  };
  // Both levels bear the same name: outer is the topic's box_show_strategy, box the member
  // box_show_strategy inside it.
  Topic outer = topic / "box_show_strategy", box = outer / "box_show_strategy";
  TimeLimitedRewardConfig config{.show_switch = topic.Flag("switch"),
                                 .force_pop_up_switch = outer.IsOn("box_show_force_pop_up/show_switch"),
                                 .force_pop_up_cd = 1800,
                                 .countdown = 20,
                                 .replace_switch = topic.IsOn("replace_gold_popup_switch/replace_switch"),
                                 .boxToast = {"off", 5, {3, 6, 9, 12, 15}}};
  if (!topic.Read("appear_strategy", config.appear_strategy)) report("appear_strategy");
  box.Read("box_show_time/countdown", config.countdown);
  box.Read("box_show_limited/each_one_time_interval", config.each_one_time_interval);
  box.Read("box_show_limited/one_round_max", config.one_round_max);
  outer.Read("box_show_force_pop_up/cd", config.force_pop_up_cd);
  if (!outer.Read("box_toast", config.boxToast)) {
    // A failed read replaces the preset 5 and its list 3, 6, 9, 12, 15 with 999 and an empty list,
    // so nothing half read remains.
    config.boxToast = {"off", 999, {}};
    report("boxToast");
  }
  outer.Read("box_show_location", config.box_show_location);
  if (!topic.Read("replace_gold_popup_switch/action", config.GoldAction)) report("GoldAction");
  return config;
}

RateAlertStrategy VantorManager::GetRateAlertStrategy() {
  Topic topic("topic-8q3dtsb6x");
  RateAlertStrategy strategy{.UiType = topic.Text("ui/ui", "default")};
  topic.Read("star_num_jump_to_store/star_num", strategy.StarNum);
  // Starts over with a fresh RateText when the read fails, so no half-filled text is left.
  if (!topic.Read("text", strategy.rateText)) strategy.rateText = RateText();
  topic.Read("popup_time/popup_time", strategy.popup_time);
  topic.Read("popup_time/popup_time_with_no_ads_round", strategy.popup_time_with_no_ads_round);
  topic.Read("jump_to_feedback_switch/feedback_switch", strategy.FeedbackSwitch);
  topic.Read("google_play_popup_switch/google_play_popup_switch", strategy.GooglePlayPopupSwitch);
  return strategy;
}

NoConnectionPopupConfig VantorManager::GetNoConnectionPopupConfig() {
  Topic topic("topic-8j3wewm38");
  Topic scenario = topic / "popup_strategy_for_scenarios";
  // The text "true" switches it on, the JSON value true doesn't.
  return {.IsSwitchOn = topic.Text("enable/enable") == "true",
          .NoPermissionStrategy = scenario.Text("no_permission"),
          .AirPlaneMode = scenario.Text("airplane_mode"),
          .CellularWlanOff = scenario.Text("cellular_wlan_off"),
          .NoConnectionWithWifi = scenario.Text("no_connection_with_wifi"),
          .NoConnectionEnvironment = scenario.Text("no_connection_environment"),
          .FailToConnectStrategy = topic.Text("fail_to_connect_strategy/fail_to_connect_strategy")};
}

NotificationVTConfig VantorManager::GetNotificationVTConfig() {
  Topic topic("topic-8mu9rqli3");
  // Filled by position, so switch, strategy and content have to keep the order of the fields in
  // NotificationVTConfig.
  return {topic.IsOn("push_switch/push_switch"), topic.Whole<NotificationStrategy>("push_strategy"),
          topic.Whole<NotificationContent>("push_content_list")};
}

std::string VantorManager::GetBundleDownloadLink() {
  auto link = Topic("topic-8ohowcdu0").Text("download_link/link");
  // A link from the topic is used whole; only without one is an address put together from the
  // configured content server and a fixed path.
  return link.empty() ? PlatformBridge::getConfigString("Deployment.ContentServer", "") + "/tavrinplay/bundle"
                      : link;
}

}  // namespace game
