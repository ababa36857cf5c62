#pragma once
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// Where and how thick ice forms, as the score grows. Most lists have an entry for each score.
struct IcePlan {
  // Which lengths freeze, and how readily a block beside ice does. Each round takes the next of these.
  struct Lengths {
    std::vector<float> weights;
    float beside = 0;
    Fields(As(weights, "ice_size_ratio"), As(beside, "ice_block_join_ratio"))
  };

  bool isOn = false;                      // else the levels of the content say it
  std::vector<float> scores;              // from which on each entry holds
  std::vector<float> ones, twos, threes;  // how often so many blocks freeze at once
  std::vector<int> rows;                  // from the top, in which they lie
  std::vector<int> most;                  // on the board
  std::vector<int> slidesBetween;
  std::vector<Lengths> lengths;
  std::vector<int> lastLengths;  // from and to: these take turns in the end
  float firstScoreScale = 1, scoreGapScale = 1;
  Fields(isOn, scores, ones, twos, threes, rows, most, slidesBetween, lengths, lastLengths, firstScoreScale,
         scoreGapScale)
  static IcePlan Read(const Topic& topic);
};
inline RemoteRecord<IcePlan> icePlan{"topic-8fu9e8567"};

}  // namespace game
