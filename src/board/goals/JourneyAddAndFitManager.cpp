#include "board/goals/JourneyAddAndFitManager.h"

#include "board/model/CurrentBoard.h"
#include "host/beans/FuuuScripts.h"
#include "host/beans/Journey.h"
#include "host/topics/VantorConfig.h"

namespace game {

JourneyAddAndFitManager::JourneyAddAndFitManager(std::optional<JourneyTargetTypeParaItem> target)
    : _target(target.value_or(JourneyTargetTypeParaItem())) {
  VantorConfig& config = VantorConfig::Instance();
  _base = config.JourneyLevelBaseDifficultyBean()->LvBaseDifficulty.BaseDifficultyConfig;
  _scripts = config.JourneyFuuuStrategy()->fuuu_script_list;
  _specialBlocks = *config.JourneySpecialBlockStrategy();
}

std::vector<int> JourneyAddAndFitManager::GetBlockWeightStage() {
  std::vector<int> weights = usualLengths;
  if (_base.LvBlockWt.size() > 3) {
    weights.clear();
    for (float weight : _base.LvBlockWt) weights.push_back(Percent(weight));
  }
  return _script.GetBlockWeightStage(std::move(weights));
}

int JourneyAddAndFitManager::GetFitProbability(int fragmentLines) {
  int probability = _script.GetFitProbability(Percent(_base.LvFit1Prob), CurrentBoard::FreeRows());
  return _script.IsCanFitOnFragment() || fragmentLines < 1 ? probability : 0;
}

}  // namespace game
