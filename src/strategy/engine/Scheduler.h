#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "strategy/engine/Condition.h"

namespace game::GameStrategyModule {

class StageTools;

// The plan of one round. It is stored, so that a round continued after a restart keeps its script and target.
struct RoundPlanSetting {
  int RoundId = -1;
  std::string SelectPlanName;
  float Ts = 0;
  std::shared_ptr<Condition> SpecialPlaneCondition;
  Fields(RoundId, SelectPlanName, Ts, SpecialPlaneCondition)
};

// Decides between two rounds what the next one is to be like.
class Scheduler {
 public:
  explicit Scheduler(StageTools& tools) : _tools(tools) {}
  virtual ~Scheduler() = default;

  virtual void Init() = 0;  // reads what was stored
  virtual void ParseConfig(std::string_view config, std::string_view specialConfig) = 0;
  virtual const RoundPlanSetting& GetRoundPlanSetting(int roundId, const BaseConditionData& data) = 0;

 protected:
  StageTools& _tools;
};

}  // namespace game::GameStrategyModule
