#include "strategy/PlayerConditions.h"

#include <fmt/format.h>

#include "strategy/engine/StageTools.h"

namespace game {

using namespace GameStrategyModule;

namespace {

const PlayerNumbers& Player(const BaseConditionData& data) { return static_cast<const PlayerNumbers&>(data); }

class NumberInRange : public FloatRangeCondition {
 public:
  NumberInRange(float PlayerNumbers::*number, std::string_view text)
      : FloatRangeCondition(text), _number(number) {}
  bool IsMatch(const BaseConditionData& data) const override {
    return CheckRange(Player(data).*_number, _range);
  }

 private:
  float PlayerNumbers::*_number;
};

class RoundsInARow : public Condition {
 public:
  RoundsInARow(int PlayerNumbers::*rounds, std::string_view text)
      : _rounds(rounds), _least(static_cast<int>(engine::Json::Parse(text).AsInt())) {}
  bool IsMatch(const BaseConditionData& data) const override { return Player(data).*_rounds >= _least; }

 private:
  int PlayerNumbers::*_rounds;
  int _least;
};

}  // namespace

std::shared_ptr<Condition> PlayerConditions::CreateCondition(std::string_view name, std::string_view text) {
  if (auto usual = Vocabulary::CreateCondition(name, text)) return usual;
  if (name == "lt_best_score_range") return std::make_shared<NumberInRange>(&PlayerNumbers::bestScore, text);
  if (name == "complexity_range") return std::make_shared<NumberInRange>(&PlayerNumbers::complexity, text);
  if (name == "continuous_unbreak_bestscore_round")
    return std::make_shared<RoundsInARow>(&PlayerNumbers::roundsWithoutBest, text);
  if (name == "continuous_break_bestscore_round")
    return std::make_shared<RoundsInARow>(&PlayerNumbers::roundsWithBest, text);
  _tools.Log().LogError(fmt::format("未找到{}对应的比较器", name));
  return nullptr;
}

float PlayerConditions::GetKeyWordValue(std::string_view keyword, const BaseConditionData& data) {
  if (keyword == "lt_best_score") return Player(data).bestScore;
  _tools.Log().LogError(fmt::format("未找到关键字：{}", keyword));
  return 0;
}

}  // namespace game
