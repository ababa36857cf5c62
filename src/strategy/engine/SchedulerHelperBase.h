#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "strategy/engine/Condition.h"

namespace game::GameStrategyModule {

class GameStrategyEntry;

// What a round is meant to be like, for a certain kind of player: the script that shapes it and the score it
// aims at. Which members count is the scheduler's affair.
struct SchedulerRule {
  float fuuTarget = 0;
  std::string scriptName;
  SpecialValue ts;
  std::shared_ptr<Condition> specialPurpose;

  std::shared_ptr<Condition> condition;
  std::vector<float> userTsGrowth;
  std::vector<float> fuuuTargetSeq;
  std::vector<std::string> scriptNameCycle;
};

// The plan of one round. It is stored, so that a round continued after a restart keeps its script and target.
struct RoundPlanSetting {
  int RoundId = -1;
  std::string SelectPlanName;
  float Ts = 0;
  std::shared_ptr<Condition> SpecialPlaneCondition;
  Fields(RoundId, SelectPlanName, Ts, SpecialPlaneCondition)
};

// Decides between two rounds what the next one is to be like.
class SchedulerHelperBase {
 public:
  explicit SchedulerHelperBase(GameStrategyEntry& entry) : _entry(entry) {}
  virtual ~SchedulerHelperBase() = default;

  virtual void Init() = 0;  // reads what was stored
  virtual void ParseConfig(std::string_view config, std::string_view specialConfig) = 0;
  virtual const RoundPlanSetting& GetRoundPlanSetting(int roundId, const BaseConditionData& data) = 0;

 protected:
  GameStrategyEntry& _entry;
};

}  // namespace game::GameStrategyModule
