#include "modes/level/DifficultyScript.h"

#include <algorithm>
#include <numeric>

#include "base/Random.h"

namespace game {

DifficultyScript::DifficultyScript(std::string_view id, std::span<const LevelScript> scripts) {
  auto script = std::ranges::find(scripts, id, &LevelScript::id);
  if (script != scripts.end()) _stretches = script->stretches;
}

void DifficultyScript::Progressed(int percent) {
  float share = static_cast<float>(percent) / 100;
  auto stretch = std::ranges::find_if(_stretches, [&](const ScriptStretch& stretch) {
    auto& part = stretch.part;
    return part.size() == 2 && part[0] <= share && share < part[1];
  });
  if (stretch == _stretches.end()) return;
  _stretch = *stretch;
  auto place = static_cast<int>(stretch - _stretches.begin());
  if (place == _place) return;
  _place = place;
  _rescuesLeft = stretch->rescues;
  _goldLeft = stretch->gold;
}

std::vector<int> DifficultyScript::Lengths(std::vector<int> weights) const {
  auto& changes = _stretch.lengths;
  if (weights.size() != changes.size()) return weights;
  for (size_t i = 0; i < weights.size(); ++i) weights[i] += Percent(changes[i]);
  return weights;
}

bool DifficultyScript::WantsFragment() const {
  return engine::Random::Shared().Real() < _stretch.fragmentChance;
}

std::optional<FragmentDeadItem> DifficultyScript::DrawFragment() {
  auto& weights = _stretch.fragments;
  if (!weights.empty() && std::accumulate(weights.begin(), weights.end(), 0.0f) == 0) return {};
  std::optional<FragmentDeadItem> fragment = _fragments.Draw(DrawDifficulty());
  if (!fragment) _fragments = {};
  return fragment;
}

// Counted from 1. The weights are shares of 1: what they leave open is difficulty 0, which has no fragments.
int DifficultyScript::DrawDifficulty() const {
  double left = engine::Random::Shared().Real();
  auto& weights = _stretch.fragments;
  for (size_t i = 0; i < weights.size(); ++i)
    if ((left -= weights[i]) < 0) return static_cast<int>(i) + 1;
  return 0;
}

std::optional<size_t> DifficultyScript::Rescue(int rowsToTop) const {
  auto& distances = _stretch.rescueDistances;
  auto place = static_cast<size_t>(std::ranges::find(distances, rowsToTop) - distances.begin());
  bool isRescue = _rescuesLeft > 0 && place < distances.size() && place < _stretch.rescueChances.size();
  return isRescue ? std::optional(place) : std::nullopt;
}

int DifficultyScript::HelpChance(int usual, int rowsToTop) const {
  int chance = usual + Percent(_stretch.helpChance);
  std::optional<size_t> rescue = Rescue(rowsToTop);
  return rescue ? chance + Percent(_stretch.rescueChances[*rescue]) : chance;
}

void DifficultyScript::Helped(int rowsToTop, int& rescues) {
  if (!Rescue(rowsToTop)) return;
  --_rescuesLeft;
  ++rescues;
}

}  // namespace game
