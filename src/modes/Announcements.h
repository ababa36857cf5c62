#pragma once
#include <string_view>

namespace game {

// What levels with a goal tell at once (buses/Announce.h).

struct ScoreMissing {  // to the goal
  static constexpr std::string_view event = "ChangeLevelScore";
  int points = 0;
};
struct RowsMissing {
  static constexpr std::string_view event = "ChangeLevelLines";
  int rows = 0;
};
struct MovesChanged {
  static constexpr std::string_view event = "RefreshMoveStepEvent";
  int left = 0;
};

// Another level begins on the same board.
struct EnterJourneyLevel {
  static constexpr std::string_view event = "journey_enter_game";
  int level = 0;  // from 0
  bool isReplay = false;
};
struct EnterDailyLevel {
  static constexpr std::string_view event = "EnterLevel";
  int place = 0;  // in the library of levels
};
struct ReplayDailyLevel {
  static constexpr std::string_view event = "ReplayLevel";
};

}  // namespace game
