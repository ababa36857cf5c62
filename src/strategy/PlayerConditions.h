#pragma once
#include "strategy/engine/Vocabulary.h"

namespace game {

// The player's numbers by which the strategy decides.
struct PlayerNumbers : GameStrategyModule::BaseConditionData {
  int score = 0;         // of this round
  float complexity = 0;  // how hard the board is, from 0 to 115
  float bestScore = 0;
  int roundsWithoutBest = 0, roundsWithBest = 0;  // in a row, up to the last one
  float CurScore() const override { return static_cast<float>(score); }
};

// The conditions and keywords by which the configuration asks for them.
class PlayerConditions : public GameStrategyModule::Vocabulary {
 public:
  using Vocabulary::Vocabulary;
  std::shared_ptr<GameStrategyModule::Condition> CreateCondition(std::string_view name,
                                                                 std::string_view text) override;
  float GetKeyWordValue(std::string_view keyword, const GameStrategyModule::BaseConditionData& data) override;
};

}  // namespace game
