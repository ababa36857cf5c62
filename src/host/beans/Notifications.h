/*
 * Holds the switch, the schedule and the texts of the notifications. NotificationVTConfig nests
 * them by value; with nothing configured the switch is off and the push list is empty.
 */
#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

struct FixedTimePush {
  std::vector<std::string> PushTime;
  std::vector<int> PushDay;
  int OverDayGap = 10;
  std::vector<std::string> PushTypeAvailable;
  std::vector<float> PushTypeWeight;
  std::vector<std::vector<int>> PushTypeIdList;
  Fields(As(PushTime, "push_time"), As(PushDay, "push_day"), As(OverDayGap, "over_day_gap"),
         As(PushTypeAvailable, "push_type_available"), As(PushTypeWeight, "push_type_weight"),
         As(PushTypeIdList, "push_type_id_list"))
};

struct NotificationStrategy {
  // The member has the same name as its type, so the type needs its namespace in front; without it
  // the name would change its meaning inside the struct.
  game::FixedTimePush FixedTimePush;
  Fields(As(FixedTimePush, "fixed_time_push"))
};

struct NotificationContentItem {
  std::string Language = "en";
  std::string Text;
  Fields(As(Language, "language"), As(Text, "text"))
};

struct NotificationListItem {
  int Id = 0;
  // One entry for each language, so a title is found by searching for its Language, and the search
  // can come up empty.
  std::vector<NotificationContentItem> Title;
  std::vector<NotificationContentItem> Content;
  std::string ImageName;
  std::string SoundName;
  // Two outside names differ in more than spelling: ImageName is read as image_url and SoundName
  // as sound_url.
  Fields(As(Id, "id"), As(Title, "title"), As(Content, "content"), As(ImageName, "image_url"),
         As(SoundName, "sound_url"))
};

struct NotificationContent {
  std::vector<NotificationListItem> PushList;
  Fields(As(PushList, "push_list"))
};

// When the game says hello from the notification bar, and with which words.
struct NotificationVTConfig {
  bool PushSwitch = false;
  NotificationStrategy Strategy;
  NotificationContent Content;
  Fields(PushSwitch, Strategy, Content)
};

}  // namespace game
