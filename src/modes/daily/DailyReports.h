#pragma once
#include <string_view>

#include "state/store/StepsTaken.h"
#include "state/store/StoredValue.h"

namespace game {

class PlayedLevel;

// What the game tells about the daily challenge. The names are known outside.
class DailyReports {
 public:
  // A player's first steps, each told once.
  enum class Step {
    unlock,
    tutorial_enter,
    tutorial_open,
    tutorial_collect_1,
    tutorial_collect_3,
    tutorial_pass,
    level_1_enter,
    level_1_pass
  };
  enum class Event { Start, Quit, Replay, Fail, Pass };

  struct LevelFacts {
    int date = 0, id = 0;
    bool isToday = false;
    int days = 0;    // on which the player has played, with this one
    int levels = 0;  // entered so far
    int tries = 0;   // at this one
    std::string_view entrance;
  };

  void Load();
  void Took(Step step);
  static void Level(Event event, const PlayedLevel& level, const LevelFacts& facts);
  static void LevelForRules(Event event, const PlayedLevel& level);  // which compare groups of players
  static void RoundIsOver(double seconds);

  // Whether the player has used the last three days on which it was open.
  void DayBegan();
  void Played();
  void Entered();  // the player has come by himself; told once

 private:
  StepsTaken _steps{"PassTutorialESList"};
  StoredValue<int> _hasEntered{"IS_SEND_DC_LIKE_BY_ENTRANCE"};
  StoredTable<std::vector<int>> _days{"LIKE_DAILY"};  // the last three
};

}  // namespace game
