#pragma once
#include <optional>

#include "board/goals/AddAndFitBlockManager.h"

namespace game {

// The same for the levels of the journey: their tuning stands with the level's goal, and the script does the
// rest.
class JourneyAddAndFitManager : public AddAndFitBlockManager {
 public:
  // The record of the level's goal; none where the goal needs no blocks of its own.
  explicit JourneyAddAndFitManager(std::optional<JourneyTargetTypeParaItem> target);

  int GetMinLines() override { return _script.GetMinLines(); }
  std::vector<int> GetBlockWeightStage() override;
  float GetSideBlankRate() override { return _base.LvMarginProb; }
  int GetFitProbability(int fragmentLines) override;
  int GetMaxGemCount() override { return _target.ExistMax; }
  int GetGemGenerateProbability() override { return Percent(_target.GenerateProb); }
  std::vector<float> GetGemBlockWeightByStage() override { return _target.LengthWeight; }
  float GetGoldenStage(int isGuide) override {
    return isGuide == 1 ? 0 : _script.GetGoldenBlockProbability();
  }
  void SetGoldMaxStage() override { _script.ReduceGoldenBlockMax(); }

 private:
  JourneyTargetTypeParaItem _target;
  JourneyBaseDifficulty _base;
};

}  // namespace game
