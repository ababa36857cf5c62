#include "modes/daily/DailyRows.h"

#include <algorithm>

#include "host/PlatformBridge.h"
#include "state/PlayerProfile.h"

namespace game {

namespace {

constexpr int usualRows = 4;

struct Tunings {
  std::vector<DailyTuning> byGrade;
  Fields(As(byGrade, "audience_base_difficulty_list"))
  static Tunings Read(const Topic& topic) { return topic.Whole<Tunings>("difficulty_list"); }
};
const RemoteRecord<Tunings> tunings{"topic-8k9etvkn4"};

// Gold blocks among the others: how likely they are and how many there may be, by stage.
struct DailyGold {
  std::vector<float> stages, chances;
  std::vector<int> most;
  Fields(As(stages, "collection_progress_stage"), As(chances, "golden_block_probability_by_stage"),
         As(most, "golden_block_max_by_stage"))
  static DailyGold Read(const Topic& topic) { return topic.Whole<DailyGold>("golden_block_strategy"); }
};
const RemoteRecord<DailyGold> gold{"topic-8k9etvkn4"};

const RemoteRecord<LevelScripts> scripts{
    "topic-8kgbeugh8", [](const Topic& topic) { return topic.Whole<LevelScripts>("fuuu_script_list"); }};
const RemoteRecord<GoldRowPlan> goldRows{
    "topic-8w5znyi7t", [](const Topic& topic) { return topic.Whole<GoldRowPlan>("golden_block"); }};

// The first stage whose end is not passed yet; the old one when all are.
void FindStage(const std::vector<float>& ends, int percent, size_t& stage) {
  auto end = std::ranges::find_if(ends, [&](float end) { return static_cast<float>(percent) / 100 <= end; });
  if (end != ends.end()) stage = static_cast<size_t>(end - ends.begin());
}

}  // namespace

DailyTuning DailyTuning::Of(int testersChoice) {
  const std::vector<DailyTuning>& all = tunings->byGrade;
  if (testersChoice >= 1 && testersChoice <= std::ssize(all) && PlatformBridge::isDebug())
    return all[static_cast<size_t>(testersChoice) - 1];
  int grade = PlayerProfile::AudienceAbilityGrade();
  auto own = std::ranges::find_if(
      all, [&](const DailyTuning& tuning) { return std::ranges::count(tuning.grades, grade) > 0; });
  return own == all.end() ? DailyTuning() : *own;
}

DailyRows::DailyRows(DailyTuning tuning)
    : GoalRows(scripts->scripts, *goldRows), _tuning(std::move(tuning)) {}

void DailyRows::Begin(int script) {
  GoalRows::Begin(script);
  _goldLeft = gold->most;
}

void DailyRows::Progressed(int done, int all) {
  GoalRows::Progressed(done, all);
  int percent = all == 0 ? 0 : done * 100 / all;
  FindStage(_tuning.stages, percent, _stage);
  FindStage(gold->stages, percent, _goldStage);
}

int DailyRows::LowestStack() const {
  return _stage < _tuning.lowestStack.size() ? _tuning.lowestStack[_stage] : usualRows;
}

std::vector<int> DailyRows::LengthWeights() {
  if (_stage >= _tuning.lengths.size()) return usualLengths;
  std::vector<int> weights;
  for (float weight : _tuning.lengths[_stage]) weights.push_back(Percent(weight));
  return _script.Lengths(std::move(weights));
}

std::optional<int> DailyRows::UsualHelpChance() const {
  if (_stage >= _tuning.helpChance.size()) return {};
  return Percent(_tuning.helpChance[_stage]);
}

std::vector<float> DailyRows::ItemLengthWeights() {
  return _stage < _tuning.itemLengths.size() ? _tuning.itemLengths[_stage] : std::vector<float>();
}

float DailyRows::GoldChance() {
  bool isUsedUp = _goldStage < _goldLeft.size() && _goldLeft[_goldStage] <= 0;
  return isUsedUp || _goldStage >= gold->chances.size() ? 0 : gold->chances[_goldStage];
}
void DailyRows::GoldMade() {
  if (_goldStage < _goldLeft.size()) --_goldLeft[_goldStage];
}

}  // namespace game
