#pragma once
#include <optional>
#include <string>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// How hard the rising rows are: their gaps and block lengths as the round goes on, the helping rows, and how
// much room the stack is left. Read anew for each round.
struct RowHardness {
  // Rows that help, and how the chance for them falls with each slide. Better players have lists of their
  // own: there is an entry for each step of the best score.
  struct Help {
    std::vector<float> declines;
    float rest = 0;  // of the chance, in the end
    std::optional<std::vector<float>> rests;
    float scale = 1;
    int preparedRows = -1;  // 2: the row after the next is made before that one rises; -1: as usual
    Fields(declines, rest, rests, scale, preparedRows)
  };
  // Several helping rows one after another, for a stretch of the score.
  struct Streak {
    std::vector<float> chances;
    std::vector<int> scores;
    std::vector<int> rows;  // at least and at most
    Fields(As(chances, "continuous_fit_ratio"), As(scores, "current_score_step"), As(rows, "fit_num_range"))
  };

  bool isOn = false;  // else the tables of the content say all this
  int group = 1;      // of players, in the experiment

  std::vector<std::vector<int>> mostGaps;  // in a row; these lists take turns
  int slidesPerGapList = 100;

  // How often blocks have one, two ... cells. Each list has an entry for each stretch of the round.
  std::vector<float> ones, twos, threes, fours;
  std::vector<int> stretchStarts;  // in slides
  std::vector<int> lastStretches;  // from and to: these take turns in the end
  int slidesPerTurn = 20;
  float slideScale = 1;
  std::vector<float> lengthFactors;  // for one, two ... cells
  std::vector<float> longFactor;     // between these, for four cells

  Help atTop, below;  // one row more and the round is over; and before that
  int scorePerStep = 10000;
  std::string decline = "exp";  // or "linear"
  int preparedRows = 1;
  std::vector<Streak> streaks;

  std::vector<int> heightScores;  // from which score on how many rows stay free
  std::vector<int> freeRows;
  float heightScoreScale = 1;

  Fields(isOn, group, mostGaps, slidesPerGapList, ones, twos, threes, fours, stretchStarts, lastStretches,
         slidesPerTurn, slideScale, lengthFactors, longFactor, atTop, below, scorePerStep, decline,
         preparedRows, streaks, heightScores, freeRows, heightScoreScale)
  static RowHardness Read(const Topic& topic);
};
inline RemoteRecord<RowHardness> rowHardness{"topic-8em15kyvd"};

}  // namespace game
