#pragma once
#include <string>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// When bronze and gold blocks come among the rising ones, and how often.
struct SpecialsPlan {
  // The blocks of a round are counted in stretches of so many, and each has its special ones.
  struct Stretches {
    int specials = 5;
    std::vector<std::vector<int>> shares;  // how they spread over a stretch; the lists take turns
    int blocks = 200;
    std::vector<float> goldNearTop;  // the chance that gold comes to the rescue, as the stretch goes on
    int blocksBetweenRescues = 200;
    Fields(As(specials, "count_per_length"), As(shares, "distribution"), As(blocks, "length_by_block_num"),
           As(goldNearTop, "gold_block_insert_when_die"),
           As(blocksBetweenRescues, "gold_block_insert_when_die_interval"))
  };
  // Players who keep refusing the videos see less gold for a while.
  struct Sparing {
    struct Band {
      std::vector<float> scores;  // from and to, as shares of the best one
      float gold = 1;             // so much of the usual share
      Fields(As(scores, "current_score_by_bestscore_ratio"), As(gold, "gold_distribution_ratio"))
    };
    int refusals = 100000;
    std::string unit = "block";  // of the while: special blocks, or "day"
    int units = 5;
    std::vector<Band> bands;
    Fields(As(refusals, "gold_ads_no_click_num"), As(unit, "cool_time_unit"), As(units, "cool_time_unit_num"),
           As(bands, "strategy"))
  };
  // When videos pay well, more gold may come.
  struct GoodPrices {
    struct When {
      float above = -1;  // so many times the best price of the player's last day; -1: never
      int videos = -1;   // the player watches more than these in a day
      Fields(As(above, "load_ecpm_over"), As(videos, "click_rv_num_over"))
    };
    struct Action {
      std::string sparesOthers = "on";
      float gold = 1;
      Fields(As(sparesOthers, "general_strategy"), As(gold, "gold_distribution_ratio"))
    };
    When when;
    Action action;
    Fields(when, action)
  };

  bool isOn = false;  // else there is one of each in every stretch of the classic way
  int demonstrationRound = 1, demonstrationSlide = 10;
  int firstGoldRound = 1, firstGoldHeight = 7;
  bool firstGoldHasVideo = true;
  Stretches stretches;
  std::vector<int> weights;  // of bronze, gold and rainbow
  int needsVideo = 1;        // 0: gold comes without one
  Sparing sparing;
  std::vector<GoodPrices> goodPrices;
  Fields(isOn, demonstrationRound, demonstrationSlide, firstGoldRound, firstGoldHeight, firstGoldHasVideo,
         stretches, weights, needsVideo, sparing, goodPrices)
  static SpecialsPlan Read(const Topic& topic);
};
inline RemoteRecord<SpecialsPlan> specialsPlan{"topic-8dkv1wgs3"};

}  // namespace game
