#pragma once
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// A lost round goes on for a video: when that is offered, and what it gives. Each mode has rules of its own.
struct SecondChanceRules {
  struct Offers {
    int most = 0;
    // How near the player must be, from and to: to the best score, or to the level's goal.
    std::vector<float> scores, goals;
    Fields(As(most, "continue_chance"), As(scores, "popup_highscore_rate"),
           As(goals, "popup_collection_rate"))
  };
  struct Countdown {
    int seconds = 5;
    bool closes = true;  // the offer, in the end
    Fields(As(seconds, "count_down_time"), As(closes, "count_down_auto_close"))
  };
  struct Reward {
    int rows = 5;  // are swept away
    Fields(As(rows, "eliminate_lines_number"))
  };
  // Players who take many or few video offers may have a switch of their own.
  struct Taker {
    std::vector<float> share;  // of the offers, from and to
    bool isOn = false;
    Fields(As(share, "rv_ctr"), As(isOn, "revive_owr_switch"))
  };
  struct Takers {
    std::vector<Taker> list;
    Fields(As(list, "rv_ctr_strategy"))
  };
  // Afterwards a level may have fewer of the prepared rows that make it hard.
  struct Fragments {
    float chance = 0;
    int rowsLater = 0;
    Fields(As(chance, "available_probability"), As(rowsLater, "fragment_cd_adj"))
  };
  struct Relief {
    Fragments fragments;
    Fields(As(fragments, "fragment"))
  };

  bool isOn = false;
  Offers offers;
  Countdown countdown;
  Reward reward;
  Takers takers;
  Relief relief;
  int group = 0;  // of players, in an experiment
  Fields(isOn, offers, countdown, reward, takers, relief, group)

  static SecondChanceRules Read(const Topic& topic);         // of the main game
  static SecondChanceRules ReadOfLevel(const Topic& topic);  // with the relief
  static SecondChanceRules ReadOfJourney(const Topic& topic);
};
inline RemoteRecord<SecondChanceRules> secondChance{"topic-8rpjlaor7"};
inline RemoteRecord<SecondChanceRules> secondChanceOnJourney{"topic-8urhpoj3c",
                                                             &SecondChanceRules::ReadOfJourney};
inline RemoteRecord<SecondChanceRules> dailySecondChance{"topic-8w5zyfimu", &SecondChanceRules::ReadOfLevel};

}  // namespace game
