#include "strategy/engine/Scripts.h"

#include <fmt/format.h>

#include <algorithm>

#include "strategy/engine/RuleReading.h"
#include "strategy/engine/StageTools.h"
#include "strategy/engine/Vocabulary.h"

namespace game::GameStrategyModule {

using engine::Json;

void Scripts::ParseConfig(std::string_view config) {
  _plans.clear();
  EachRule(_tools.Log(), "script_lib", config, [&](const Json& plan) { _plans.push_back(ReadPlan(plan)); });
}

Scripts::PlanConfig Scripts::ReadPlan(const Json& json) {
  PlanConfig plan{.name = PlainText(Need(json, "script_name")),
                  .text = _tools.Log().RecodeConfig(json.Text())};
  for (const Json& selector : NeedList(json, "script_cfg")) plan.selectors.push_back(ReadSelector(selector));
  return plan;
}

Scripts::PickerSelector Scripts::ReadSelector(const Json& json) {
  PickerSelector selector{.text = _tools.Log().RecodeConfig(json.Text())};
  std::vector<std::string> modules = StringList(Need(json, "module"));
  for (auto& [name, value] : json.All()) {
    if (name == "module") continue;
    if (name == "ts_range") {
      AddBands(value, modules, selector);
    } else if (!modules.empty()) {
      selector.pickers.push_back({nullptr, true, modules[0]});
    } else {
      throw engine::JsonError(fmt::format("\"{}\" needs a module", name));
    }
  }
  return selector;
}

// [30,70] with the modules a, b, c: a up to 30 percent of the target score, b up to 70, c from there on.
void Scripts::AddBands(const Json& tsRange, const std::vector<std::string>& modules, PickerSelector& into) {
  auto& bounds = tsRange.Items();
  bool isNumbers = std::ranges::all_of(bounds, [](const Json& bound) { return bound.IsNumber(); });
  if (bounds.empty() || !isNumbers || bounds.size() >= modules.size()) {
    _tools.Log().LogError("局内策略：TsRange配置错误");
    return;
  }
  for (size_t i = 0; i <= bounds.size(); ++i) {
    std::string from = i == 0 ? "0" : bounds[i - 1].Text();
    std::string to = i == bounds.size() ? "-1" : bounds[i].Text();
    auto band = _tools.Words().CreateCondition("ts_range", fmt::format("[{},{}]", from, to));
    into.pickers.push_back({band, false, modules[i]});
  }
}

std::string Scripts::GetWeaponPickerName(const RoundPlanSetting& setting, const BaseConditionData& data) {
  StrategyLog& log = _tools.Log();
  auto plan = std::ranges::find(_plans, setting.SelectPlanName, &PlanConfig::name);
  if (plan == _plans.end()) {
    log.LogError("开始寻找武器库，未找到策略为：" + setting.SelectPlanName);
    return {};
  }
  log.Log("选择的剧本为：" + plan->name + log.GetRecodeConfig(plan->text));
  for (const auto& [pickers, text] : plan->selectors) {
    auto picker = std::ranges::find_if(pickers, [&](auto& picker) { return Fits(picker, setting, data); });
    if (picker == pickers.end()) continue;
    if (picker->isMot) log.Log("当前满足MOT条件，使用MOT剧本");
    log.Log((picker->isMot ? "选择的武器库为：" : "选择的片段为：") + picker->pickerName +
            log.GetRecodeConfig(text));
    return picker->pickerName;
  }
  log.LogError("未找到可用的武器库");
  return {};
}

bool Scripts::Fits(const PickerCondition& picker, const RoundPlanSetting& setting,
                   const BaseConditionData& data) {
  if (picker.isMot) return setting.SpecialPlaneCondition && setting.SpecialPlaneCondition->IsMatch(data);
  if (!picker.condition) return false;
  picker.condition->SetMultiple(setting.Ts);
  return picker.condition->IsMatch(data);
}

}  // namespace game::GameStrategyModule
