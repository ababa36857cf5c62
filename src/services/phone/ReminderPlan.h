#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/DateTime.h"
#include "host/topics/RemoteRecord.h"

namespace game {

// When the phone reminds the player of the game, and with which words.
struct ReminderPlan {
  struct FixedTimes {
    std::vector<std::string> times;  // "9:30"
    std::vector<int> days;           // from today on
    int overDayGap = 10;
    // What it is about; for each kind, how likely it is drawn and which texts it has.
    std::vector<std::string> kinds;
    std::vector<float> weights;
    std::vector<std::vector<int>> texts;
    Fields(As(times, "push_time"), As(days, "push_day"), As(overDayGap, "over_day_gap"),
           As(kinds, "push_type_available"), As(weights, "push_type_weight"), As(texts, "push_type_id_list"))
  };
  struct Strategy {
    FixedTimes fixedTimes;
    Fields(As(fixedTimes, "fixed_time_push"))
  };
  struct Words {
    std::string language = "en", text;
    Fields(language, text)
  };
  struct Text {
    int id = 0;
    std::vector<Words> title, content;
    std::string picture, sound;
    Fields(id, title, content, As(picture, "image_url"), As(sound, "sound_url"))
  };
  struct Texts {
    std::vector<Text> list;
    Fields(As(list, "push_list"))
  };

  bool isOn = false;
  Strategy strategy;
  Texts texts;
  Fields(isOn, strategy, texts)

  std::vector<engine::DateTime> Times() const;
  std::pair<int, std::string> Draw() const;  // a text and its kind; -1 and "" when there is nothing to say
  std::pair<std::string, std::string> TitleAndText(int id, std::string_view language) const;
  std::vector<std::string> Languages() const;
  static ReminderPlan Read(const Topic& topic);
};
inline RemoteRecord<ReminderPlan> reminderPlan{"topic-8mu9rqli3", Renewed::AtOnce};

}  // namespace game
