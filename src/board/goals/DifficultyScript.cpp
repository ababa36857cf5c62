#include "board/goals/DifficultyScript.h"

#include <algorithm>
#include <numeric>

#include "base/Random.h"

namespace game {

DifficultyScript::DifficultyScript(std::string_view fuuuId, std::span<const Fuuu_script_listItem> scripts) {
  auto script = std::ranges::find(scripts, fuuuId, &Fuuu_script_listItem::fuuu_id);
  if (script != scripts.end()) _stretches = script->strategy;
}

void DifficultyScript::SetStrategyStageIndex(int progress) {
  float share = static_cast<float>(progress) / 100;
  auto stretch = std::ranges::find_if(_stretches, [&](const StrategyItem& stretch) {
    auto& part = stretch.collection_progress;
    return part.size() == 2 && part[0] <= share && share < part[1];
  });
  if (stretch == _stretches.end()) return;
  _strategy = *stretch;
  auto index = static_cast<int>(stretch - _stretches.begin());
  if (index == _strategyIndex) return;
  _strategyIndex = index;
  _rescueFitTimes = stretch->rescue_fit1_times_max;
  _goldenBlockMax = stretch->GoldenBlockMax;
}

std::vector<int> DifficultyScript::GetBlockWeightStage(std::vector<int> weights) const {
  auto& adjust = _strategy.block_weight_adjust;
  if (weights.size() != adjust.size()) return weights;
  for (size_t i = 0; i < weights.size(); ++i) weights[i] += Percent(adjust[i]);
  return weights;
}

bool DifficultyScript::NeedInsertData() const {
  return engine::Random::Shared().Real() < _strategy.fragment_insert_probability;
}

std::optional<FragmentDeadItem> DifficultyScript::GetFragmentData() {
  auto& weights = _strategy.fragment_difficulty_weight;
  if (!weights.empty() && std::accumulate(weights.begin(), weights.end(), 0.0f) == 0) return {};
  std::optional<FragmentDeadItem> fragment = _fragments.Draw(DrawDifficulty());
  if (!fragment) _fragments = {};
  return fragment;
}

// Counted from 1. The weights are shares of 1: what they leave open is difficulty 0, which has no fragments.
int DifficultyScript::DrawDifficulty() const {
  double left = engine::Random::Shared().Real();
  auto& weights = _strategy.fragment_difficulty_weight;
  for (size_t i = 0; i < weights.size(); ++i)
    if ((left -= weights[i]) < 0) return static_cast<int>(i) + 1;
  return 0;
}

int DifficultyScript::GetFitProbability(int base, int rowsToTop) {
  int probability = base + Percent(_strategy.fit1_probability_adjust);
  auto& distances = _strategy.rescue_fit1_distance;
  auto& adjust = _strategy.rescue_fit1_probability_adjust;
  auto place = static_cast<size_t>(std::ranges::find(distances, rowsToTop) - distances.begin());
  _isInRescueFit = _rescueFitTimes > 0 && place < distances.size() && place < adjust.size();
  return _isInRescueFit ? probability + Percent(adjust[place]) : probability;
}

void DifficultyScript::SetRescueFitTimes(int& count) {
  if (!_isInRescueFit) return;
  --_rescueFitTimes;
  ++count;
}

}  // namespace game
