#include "strategy/engine/Condition.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

#include "strategy/engine/RuleReading.h"
#include "strategy/engine/StageTools.h"
#include "strategy/engine/Vocabulary.h"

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

namespace {

std::optional<float> ReadNumber(std::string_view text) {
  float number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace

FloatSmallCondition::FloatSmallCondition(std::string_view text, StrategyLog& log) {
  auto bound = ReadNumber(text);
  if (!bound) log.LogError(fmt::format("当前传入类型不是float{}", text));
  _bound = bound.value_or(0);
}

bool SpecialValueCondition::IsBelow(float value, const BaseConditionData& data) const {
  return IsSmall(value, _words.GetSpecialValue(_bound, data), _multiple);
}

SpecialValue SpecialValue::FromText(std::string_view text) {
  return {std::string(text), ReadNumber(text) ? ValueType::FloatValue : ValueType::KeywordValue};
}

std::optional<SpecialValue> SpecialValue::CreateSpecialValue(const engine::Json& json) {
  if (json.IsText()) return SpecialValue{json.AsText(), ValueType::KeywordValue};
  if (json.IsNumber()) return SpecialValue{json.Text(), ValueType::FloatValue};
  return {};
}

}  // namespace game::GameStrategyModule
