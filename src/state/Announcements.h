#pragma once
#include <string_view>

namespace game {

// What several rooms tell, and hear at once (buses/Announce.h).

struct NewsChanged {  // something new waits for the player, or he has seen it: the red marks look again
  static constexpr std::string_view event = "Rush_Setting_Tips";
};
struct RoundProgressed {  // a chest with tools may be due
  static constexpr std::string_view event = "CHECK_LIMIT_REWRAD_SHOW";
  enum class By { Level, ClearedRows, Score } by = By::Level;
};

}  // namespace game
