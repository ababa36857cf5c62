#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"
#include "strategy/engine/Scheduler.h"

namespace game::GameStrategyModule {

// Takes its rules in turn, the next one for each new round.
class RulesInTurn : public Scheduler {
 public:
  // A game's own reason to leave the turn for a while, with rules of its own.
  class BaseSpecialStrategy {
   public:
    virtual ~BaseSpecialStrategy() = default;
    virtual bool IsMatch() const = 0;
  };

  using Scheduler::Scheduler;
  void Init() override;
  void ParseConfig(std::string_view config, std::string_view specialConfig) override;
  const RoundPlanSetting& GetRoundPlanSetting(int roundId, const BaseConditionData& data) override;
  void Reset() { KeepPlace(-1); }  // the next round begins with the first rule again

  virtual std::unique_ptr<BaseSpecialStrategy> CreateSpecialStrategy(const engine::Json&) { return nullptr; }

 private:
  struct SchedulerRule {
    float fuuTarget = 0;  // how much easier than usual the round is, in tenths
    std::string scriptName;
    SpecialValue ts;
    std::shared_ptr<Condition> specialPurpose;
    int text = 0;  // in the log's memory
  };
  struct SpecialSchedulerRule {
    std::unique_ptr<BaseSpecialStrategy> when;
    std::vector<SchedulerRule> rules;
  };

  std::vector<SchedulerRule> _rules;
  std::vector<SpecialSchedulerRule> _specialRules;
  int _curSchedulerRuleIndex = -1;
  int _specialSchedulerRuleIndex = 0;
  int _curRoundId = -1;
  RoundPlanSetting _setting;

  SchedulerRule ReadRule(const engine::Json& json);
  void ReadSpecialRules(std::string_view specialConfig);
  void KeepPlace(int index);
  void StartRound(int roundId, const BaseConditionData& data);
  bool TakeSpecialRule(const BaseConditionData& data);
  void TakeRule(const SchedulerRule& rule, const BaseConditionData& data);
};

}  // namespace game::GameStrategyModule
