#include "modes/journey/JourneyRows.h"

#include <utility>

namespace game {

namespace {

// The journey has names of its own for the same scripts.
struct DeliveredScript {
  std::string id;
  std::vector<ScriptStretch> stretches;
  Fields(As(id, "script_id"), As(stretches, "script_config"))
};
struct DeliveredScripts {
  std::vector<DeliveredScript> scripts;
  Fields(As(scripts, "script_list"))
};

LevelScripts ReadScripts(const Topic& topic) {
  LevelScripts scripts{.group = topic.CaseId()};
  for (DeliveredScript& script : topic.Whole<DeliveredScripts>("script_list").scripts)
    scripts.scripts.push_back({std::move(script.id), std::move(script.stretches)});
  return scripts;
}
const RemoteRecord<LevelScripts> scripts{"topic-8put02hyu", &ReadScripts};

GoldRowPlan ReadGold(const Topic& topic) {
  auto plan = topic.Whole<GoldRowPlan>("golden_block");
  plan.group = topic.CaseId();
  return plan;
}
const RemoteRecord<GoldRowPlan> gold{"topic-8uriqokad", &ReadGold};

}  // namespace

JourneyTuning JourneyTuning::Read(const Topic& topic) {
  auto tuning = topic.Whole<JourneyTuning>("lv_base_difficulty");
  tuning.version = static_cast<int>(topic.Number("lv_config_version", 0));
  tuning.group = topic.CaseId();
  return tuning;
}

const JourneyTuning::Items& JourneyTuning::ItemsOf(LevelType type) const {
  const Items* byType[] = {&items.gem, &items.stone, &items.ice, &items.score, &items.line};
  return *byType[static_cast<size_t>(type)];
}

JourneyRows::JourneyRows(JourneyTuning::Items items)
    : GoalRows(scripts->scripts, *gold), _items(std::move(items)), _rows(journeyTuning->rows) {}

std::vector<int> JourneyRows::LengthWeights() {
  std::vector<int> weights = usualLengths;
  if (_rows.lengths.size() > 3) {
    weights.clear();
    for (float weight : _rows.lengths) weights.push_back(Percent(weight));
  }
  return _script.Lengths(std::move(weights));
}

int JourneyRows::ScriptGroup() { return scripts.IfRead() ? scripts->group : 0; }
int JourneyRows::GoldGroup() { return gold.IfRead() ? gold->group : 0; }

}  // namespace game
