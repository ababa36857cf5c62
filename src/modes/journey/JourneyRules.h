#pragma once
#include <optional>
#include <string>

#include "host/topics/RemoteRecord.h"

namespace game {

// For players who leave the map unplayed: after how many starts the game stops opening it, and for how many.
struct MapDislike {
  int idleStarts = 0, quietStarts = 0;
  Fields(As(idleStarts, "sessions_not_played"), As(quietStarts, "sessions_not_enter_cd"))
};

// When the journey opens to a player, and how it behaves.
struct JourneyRules {
  struct Manners {
    std::string opensMap = "off";  // after a cold start
    std::optional<MapDislike> dislike;
    std::string opens = "absolute_time";  // by its dates, or "relative_time": behind the one before
    Fields(As(opensMap, "coldstart_enter_map"), As(dislike, "coldstart_enter_dislike_config"),
           As(opens, "events_unlock_mode"))
  };
  // Where an ad may come between two screens.
  struct AdPlaces {
    std::string replay = "on", lost = "on", won = "on", left = "off";
    Fields(replay, As(lost, "level_failed"), As(won, "level_pass"), As(left, "level_quit"))
  };
  struct AdPlan {
    int firstLevel = 2;  // the first journey's first levels are free of ads
    int pause = 60;      // seconds between two
    AdPlaces places;
    Fields(As(firstLevel, "first_show_level"), As(pause, "cooldown_time"), As(places, "show_chances"))
  };
  struct AdStrategy {
    AdPlan plan;
    Fields(As(plan, "interstitial_strategy"))
  };

  bool isOn = false;
  // What the player needs before the first one opens.
  int rounds = 25, bestScore = 10000, starts = 0, days = 0;
  Manners manners;
  AdStrategy ads;
  int group = 0;  // of the experiment with all this
  Fields(isOn, rounds, bestScore, starts, days, manners, ads, group)

  bool AreMet() const;
  bool OpensMap() const { return manners.opensMap == "on"; }
  bool HasDates() const { return manners.opens != "relative_time"; }
  static JourneyRules Read(const Topic& topic);
};
inline RemoteRecord<JourneyRules> journeyRules{"topic-8lk9ijstx", Renewed::AtOnce};

}  // namespace game
