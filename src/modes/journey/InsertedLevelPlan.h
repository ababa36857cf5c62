#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// Which games come between the journey's own levels, where, and when the player may skip one.
struct InsertedLevelPlan {
  struct Unlocked {
    std::vector<std::string> types;
    Fields(As(types, "minigame_type"))
  };
  struct Turn {
    std::string type;
    int count = 0;  // so many of them in a row
    Fields(type, count)
  };
  struct Places {
    int firstJourney = 1;
    int firstLevel = 0;  // the first one stands behind this level
    std::vector<int> levelsBetween;
    std::vector<Turn> turns;  // again and again
    Fields(As(firstJourney, "first_show_events"), As(firstLevel, "first_show_after_level"),
           As(levelsBetween, "level_interval"), As(turns, "game_type_interval_cycle"))
  };
  // After so many failures.
  struct Skips {
    bool areAllowed = false, needVideo = false;
    int failuresWithFewMoves = 0, failuresInMiniGame = 0;
    Fields(As(areAllowed, "skippable"), As(needVideo, "reward_video_to_skip"),
           As(failuresWithFewMoves, "round_to_skip_slidle"), As(failuresInMiniGame, "round_to_skip_rescue"))
  };
  // Changes nothing, and the phone doesn't tell it: their levels come one after the other, from the first.
  struct Order {
    int first = 1, step = 1;
    Fields(As(first, "start_level"), As(step, "level_cd"))
  };
  bool isOn = false;
  Unlocked unlocked;
  Places places;
  Skips skips;
  Order order;
  Fields(isOn, unlocked, places, skips, order)

  bool HasType(std::string_view type) const;
  static InsertedLevelPlan Read(const Topic& topic);
};
inline RemoteRecord<InsertedLevelPlan> insertedLevelPlan{"topic-8yyx9xk5o"};

}  // namespace game
