#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "base/Json.h"

namespace game::GameStrategyModule {

// The player's numbers that conditions look at. A game adds its own.
class BaseConditionData {
 public:
  virtual ~BaseConditionData() = default;
  virtual float CurScore() const = 0;
};

// Something a rule asks for before it applies: "the score is still below half of the target".
class Condition {
 public:
  virtual ~Condition() = default;
  virtual bool IsMatch(const BaseConditionData&) const { return false; }
  // Scales the condition before it is asked: a range of percents needs to know of what.
  virtual void SetMultiple(float) {}

  float Multiple = 1;
  Fields(Multiple)
};

// Holds when all of its conditions do. An unknown condition is an empty pointer and never holds.
struct MultiCondition {
  std::vector<std::shared_ptr<Condition>> conditions;
  bool IsMatch(const BaseConditionData& data) const;
};

// [lo, hi] with both ends; hi -1 means no upper end; a single value must be met exactly. The bounds are taken
// times `scale`.
bool CheckRange(float value, std::span<const float> range, float scale = 1);

// The base of all conditions on a range of numbers, written as a JSON list.
class FloatRangeCondition : public Condition {
 public:
  explicit FloatRangeCondition(std::string_view text);

 protected:
  std::vector<float> _range;
};

// How far the score has come, in percent of the round's target score.
class TsRangeCondition : public FloatRangeCondition {
 public:
  using FloatRangeCondition::FloatRangeCondition;
  bool IsMatch(const BaseConditionData& data) const override;
  void SetMultiple(float ts) override { _ts = ts; }

 private:
  float _ts = 0;
};

// A number that a rule gives as such, or by a keyword that stands for one of the player's ("lt_best_score").
struct SpecialValue {
  enum class ValueType { IntValue = 0, KeywordValue = 1, FloatValue = 2 };
  std::string value;
  ValueType type = ValueType::FloatValue;
  // A text is always a keyword, even "100". None for anything but a text or a number.
  static std::optional<SpecialValue> CreateSpecialValue(const engine::Json& json);
};

}  // namespace game::GameStrategyModule
