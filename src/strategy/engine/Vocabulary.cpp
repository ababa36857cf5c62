#include "strategy/engine/Vocabulary.h"

#include <charconv>

#include "strategy/engine/StageTools.h"

namespace game::GameStrategyModule {

using engine::Json;

std::shared_ptr<Condition> Vocabulary::CreateCondition(std::string_view name, std::string_view text) {
  if (name == "ts_range") return std::make_shared<TsRangeCondition>(text);
  return nullptr;
}

MultiCondition Vocabulary::CreateMultiCondition(const Json& conditions) {
  if (!conditions.IsObject())
    throw engine::JsonError("expected an object of conditions, not " + conditions.Text());
  MultiCondition all;
  for (auto& [name, value] : conditions.All()) all.conditions.push_back(CreateCondition(name, value.Text()));
  return all;
}

float Vocabulary::GetSpecialValue(const SpecialValue& value, const BaseConditionData& data) {
  if (value.type == SpecialValue::ValueType::KeywordValue) return GetKeyWordValue(value.value, data);
  float number = 0;
  const std::string& text = value.value;
  if (std::from_chars(text.data(), text.data() + text.size(), number).ec != std::errc())
    _tools.Log().LogError("未找到相关数据");
  return number;
}

float Vocabulary::GetKeyWordValue(std::string_view, const BaseConditionData&) {
  _tools.Log().LogError("未找到相关特值");
  return 0;
}

}  // namespace game::GameStrategyModule
