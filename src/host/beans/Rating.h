/*
 * Holds the texts, times and switches for the rating dialog. RateAlertStrategy joins them, and
 * optional marks the parts that may be missing altogether, so these must be tested before use.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

struct Button_01 {
  std::string button_function;
  std::string button_text;
  Fields(button_function, button_text)
};

// Has the same members as Button_01 but is a type of its own, so the two can't be assigned to each
// other.
struct Button_02 {
  std::string button_function;
  std::string button_text;
  Fields(button_function, button_text)
};

struct RateText {
  std::string title;
  std::string body_first_para;
  std::string body_second_para;
  std::optional<Button_01> button_01;
  std::optional<Button_02> button_02;
  std::string no_rate_toast;
  Fields(title, body_first_para, body_second_para, button_01, button_02, no_rate_toast)
};

struct FirstPopupTime {
  std::vector<int> day;
  std::string unit;
  int time = 0;
  Fields(day, unit, time)
};

struct FollowUpPopupTimeItem {
  std::vector<int> day_interval;
  std::string unit;
  int time = 0;
  std::string mode;
  Fields(day_interval, unit, time, mode)
};

struct PopupTime {
  // A missing first time is an empty optional, while missing follow-ups are simply an empty list.
  std::optional<FirstPopupTime> first_popup_time;
  std::vector<FollowUpPopupTimeItem> follow_up_popup_time;
  int rate_max_count = 0;
  Fields(first_popup_time, follow_up_popup_time, rate_max_count)
};

// When the game asks for stars.
struct RateAlertStrategy {
  std::optional<RateText> rateText;
  PopupTime popup_time;
  std::vector<int> popup_time_with_no_ads_round;
  std::vector<int> StarNum;
  // Text, not a number: the leading zero counts, and "1" would not be equal to it.
  std::string UiType = "01";
  bool FeedbackSwitch = false;
  bool GooglePlayPopupSwitch = false;
  Fields(rateText, popup_time, popup_time_with_no_ads_round, StarNum, UiType, FeedbackSwitch,
         GooglePlayPopupSwitch)
};

}  // namespace game
