#pragma once
#include <vector>

#include "base/Fields.h"

namespace game {

// How often, and how near the best score or the collection a player must be.
struct ReviveStrategy {
  int ContinueChance = 0;
  std::vector<float> PopupHighScoreRate;
  std::vector<float> PopupCollectionRate;
  Fields(As(ContinueChance, "continue_chance"), As(PopupHighScoreRate, "popup_highscore_rate"),
         As(PopupCollectionRate, "popup_collection_rate"))
};

// The countdown of the offer.
struct PopupStrategy {
  int CountDownTime = 5;
  bool CountDownAutoClose = true;
  Fields(As(CountDownTime, "count_down_time"), As(CountDownAutoClose, "count_down_auto_close"))
};

// How many rows are swept away.
struct ReviveReward {
  int EliminateLinesNumber = 5;
  Fields(As(EliminateLinesNumber, "eliminate_lines_number"))
};

struct ReviveRvCtrStrategyItem {
  std::vector<float> RvCtr;
  bool ReviveOwrSwitch = false;
  Fields(As(RvCtr, "rv_ctr"), As(ReviveOwrSwitch, "revive_owr_switch"))
};

struct ReviveRvCtrStrategy {
  std::vector<ReviveRvCtrStrategyItem> RvCtrStrategy;
  Fields(As(RvCtrStrategy, "rv_ctr_strategy"))
};

struct FragmentDifficultyAfterRevive {
  float AvailableProbability = 0;
  int FragmentCdAdj = 0;
  Fields(As(AvailableProbability, "available_probability"), As(FragmentCdAdj, "fragment_cd_adj"))
};

struct DifficultyAfterRevive {
  FragmentDifficultyAfterRevive Fragment;
  Fields(As(Fragment, "fragment"))
};

// The second chance: a lost round goes on for a video.
struct SecondChanceStrategy {
  bool FunctionSwitch = false;
  game::ReviveStrategy ReviveStrategy;
  game::PopupStrategy PopupStrategy;
  game::ReviveReward ReviveReward;
  game::ReviveRvCtrStrategy ReviveRvCtrStrategy;
  game::DifficultyAfterRevive DifficultyAfterRevive;
  int CaseId = 0;
  Fields(FunctionSwitch, ReviveStrategy, PopupStrategy, ReviveReward, ReviveRvCtrStrategy,
         DifficultyAfterRevive, CaseId)
};

}  // namespace game
