#include "strategy/engine/Condition.h"

#include <algorithm>

#include "strategy/engine/RuleReading.h"

namespace game::GameStrategyModule {

bool MultiCondition::IsMatch(const BaseConditionData& data) const {
  return std::ranges::all_of(conditions,
                             [&](const auto& condition) { return condition && condition->IsMatch(data); });
}

bool CheckRange(float value, std::span<const float> range, float scale) {
  if (range.empty()) return false;
  float from = range[0] * scale;
  if (range.size() == 1) return value == from;
  bool isOpen = range[1] == -1;
  return value >= from && (isOpen || value <= range[1] * scale);
}

FloatRangeCondition::FloatRangeCondition(std::string_view text)
    : _range(FloatList(engine::Json::Parse(text))) {}

bool TsRangeCondition::IsMatch(const BaseConditionData& data) const {
  return CheckRange(data.CurScore() * 100, _range, _ts);
}

std::optional<SpecialValue> SpecialValue::CreateSpecialValue(const engine::Json& json) {
  if (json.IsText()) return SpecialValue{json.AsText(), ValueType::KeywordValue};
  if (json.IsNumber()) return SpecialValue{json.Text(), ValueType::FloatValue};
  return {};
}

}  // namespace game::GameStrategyModule
