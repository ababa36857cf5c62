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

class StrategyLog;
class Vocabulary;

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

// The same for a bound: below it, and at or above it.
inline bool IsSmall(float value, float bound, float scale = 1) { return value < bound * scale; }
inline bool IsBig(float value, float bound, float scale = 1) { return !IsSmall(value, bound, scale); }

// The base of all conditions on a single bound, which is a number.
class FloatSmallCondition : public Condition {
 public:
  FloatSmallCondition(std::string_view text, StrategyLog& log);
  void SetMultiple(float multiple) override { _multiple = multiple; }

 protected:
  bool IsBelow(float value) const { return IsSmall(value, _bound, _multiple); }

 private:
  float _bound = 0, _multiple = 1;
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
  static SpecialValue FromText(std::string_view text);  // a number when it is one
};

// The base of all conditions on a single bound that may be given by a keyword.
class SpecialValueCondition : public Condition {
 public:
  SpecialValueCondition(std::string_view text, Vocabulary& words)
      : _bound(SpecialValue::FromText(text)), _words(words) {}
  void SetMultiple(float multiple) override { _multiple = multiple; }

 protected:
  bool IsBelow(float value, const BaseConditionData& data) const;

 private:
  const SpecialValue _bound;
  Vocabulary& _words;
  float _multiple = 1;
};

}  // namespace game::GameStrategyModule
