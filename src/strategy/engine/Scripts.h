#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "strategy/engine/Scheduler.h"

namespace game::GameStrategyModule {

// The scripts. Each divides the way from no points to the round's target score into bands and names, for each
// band, the weapon module that shapes the rows.
class Scripts {
 public:
  explicit Scripts(StageTools& tools) : _tools(tools) {}
  virtual ~Scripts() = default;

  virtual void ParseConfig(std::string_view config);
  // The module for the score of now; "" when the script has none.
  virtual std::string GetWeaponPickerName(const RoundPlanSetting& setting, const BaseConditionData& data);

 protected:
  StageTools& _tools;

 private:
  struct PickerCondition {
    std::shared_ptr<Condition> condition;
    bool isMot = false;  // goes by the round's special purpose, not by the score
    std::string pickerName;
  };
  // `text`: in the log's memory.
  struct PickerSelector {
    std::vector<PickerCondition> pickers;
    int text = 0;
  };
  struct PlanConfig {
    std::string name;
    std::vector<PickerSelector> selectors;
    int text = 0;
  };
  std::vector<PlanConfig> _plans;

  PlanConfig ReadPlan(const engine::Json& json);
  PickerSelector ReadSelector(const engine::Json& json);
  void AddBands(const engine::Json& tsRange, const std::vector<std::string>& modules, PickerSelector& into);
  bool Fits(const PickerCondition& picker, const RoundPlanSetting& setting, const BaseConditionData& data);
};

}  // namespace game::GameStrategyModule
