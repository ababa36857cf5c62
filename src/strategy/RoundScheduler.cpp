#include "strategy/RoundScheduler.h"

#include <fmt/format.h>

#include <algorithm>

#include "strategy/engine/RuleReading.h"

namespace game {

using namespace GameStrategyModule;
using engine::Json;

namespace {
// A stored place in a list that may have become shorter since.
int LastOr(int index, size_t count) { return std::clamp(index, 0, static_cast<int>(count) - 1); }
}  // namespace

StrategyStore& RoundScheduler::Store() { return _tools.Store(); }
void RoundScheduler::Log(const std::string& line) { _tools.Log().Log(line); }
void RoundScheduler::LogError(const std::string& line) { _tools.Log().LogError("局间策略：" + line); }

void RoundScheduler::Init() {
  _roundId.Load(Store());
  _macroIndex.Load(Store());
  _fuuuIndex.Load(Store());
  _scriptIndex.Load(Store());
  _microIndex.Load(Store());
  _microName.Load(Store());
  _setting.Load(Store());
}

void RoundScheduler::ParseConfig(std::string_view config, std::string_view specialConfig) {
  _macroRules.clear();
  EachRule(_tools.Log(), "macro_strategy", config,
           [&](const Json& rule) { _macroRules.push_back(ReadMacroRule(rule)); });
  if (_macroRules.empty()) throw engine::JsonError("macro_strategy: expected one rule at least");
  _microRules.clear();
  if (specialConfig.empty()) return;
  EachRule(_tools.Log(), "micro_strategy", specialConfig,
           [&](const Json& rule) { _microRules.push_back(ReadMicroRule(rule)); });
}

// A list that can't be read is as good as none; the rest of its rule still counts.
template <class T>
std::vector<T> RoundScheduler::ReadList(std::vector<T> (*read)(const Json&), const Json& list,
                                        const char* name) {
  try {
    if (!list.IsNull()) return read(list);
  } catch (const engine::JsonError&) {
    LogError(fmt::format("无法将'{}'转为{}", list.Text(), name));
  }
  return {};
}

RoundScheduler::MacroRule RoundScheduler::ReadMacroRule(const Json& json) {
  MacroRule rule;
  auto ts = SpecialValue::CreateSpecialValue(Need(json, "ts"));
  if (!ts) throw engine::JsonError(fmt::format("当前Ts:{}不是字符串也不是数字", json["ts"].Text()));
  rule.ts = *ts;
  rule.text = _tools.Log().RecodeConfig(json.Text());
  rule.fuuuTargetSeq = ReadList(FloatList, json["fuuu_target_seq"], "FuuuTargetSeq");
  rule.scriptCycle = ReadList(StringList, json["script_cycle"], "ScriptNameCycle");
  rule.userTsGrowth = ReadList(FloatList, json["user_ts_growth"], "UserTsGrowth");
  if (const Json* range = json.Find("lt_best_score_range"))
    rule.condition = _tools.Words().CreateCondition("lt_best_score_range", range->Text());
  return rule;
}

RoundScheduler::MicroRule RoundScheduler::ReadMicroRule(const Json& json) {
  MicroRule rule{.text = _tools.Log().RecodeConfig(json.Text())};
  for (auto& [name, value] : json.All()) {
    if (name == "fuuu_target_adj_seq") {
      rule.fuuuTargetAdjSeq = ReadList(FloatList, value, "FuuuTargetAdjSeq");
    } else if (name == "continuous_unbreak_bestscore_round" || name == "continuous_break_bestscore_round") {
      rule.condition = _tools.Words().CreateCondition(name, value.Text());
      rule.strategyName = name;
    }
  }
  return rule;
}

const RoundPlanSetting& RoundScheduler::GetRoundPlanSetting(int roundId, const BaseConditionData& data) {
  if (_roundId.Get() == roundId && _setting.Get().RoundId == roundId) return _setting.Get();
  auto& player = static_cast<const PlayerNumbers&>(data);
  const MacroRule& macro = SelectMacroRule(player);
  const MicroRule* micro = SelectMicroRule(player);
  const StrategyLog& log = _tools.Log();
  Log("局间策略：本局选择的剧本为：" + log.GetRecodeConfig(macro.text));
  if (micro) Log("局间策略：本局选择的微观策略为：" + log.GetRecodeConfig(micro->text));
  RoundPlanSetting setting = _setting.Get();
  setting.Ts = TargetScore(macro, micro, player);
  if (!macro.scriptCycle.empty()) setting.SelectPlanName = NextScript(macro);
  setting.RoundId = roundId;
  _roundId.Set(Store(), roundId);
  _setting.Set(Store(), std::move(setting));
  return _setting.Get();
}

const RoundScheduler::MacroRule& RoundScheduler::SelectMacroRule(const PlayerNumbers& player) {
  auto rule = std::ranges::find_if(
      _macroRules, [&](auto& rule) { return rule.condition && rule.condition->IsMatch(player); });
  if (rule == _macroRules.end()) return _macroRules.front();
  auto index = static_cast<int>(rule - _macroRules.begin());
  if (index != _macroIndex.Get()) {
    _macroIndex.Set(Store(), index);
    _scriptIndex.Set(Store(), 0);
    _fuuuIndex.Set(Store(), 0);
  }
  return *rule;
}

// Rules for the same kind of streak share one count: a longer streak goes on where the shorter one was.
const RoundScheduler::MicroRule* RoundScheduler::SelectMicroRule(const PlayerNumbers& player) {
  auto rule = std::ranges::find_if(
      _microRules, [&](auto& rule) { return rule.condition && rule.condition->IsMatch(player); });
  bool isFound = rule != _microRules.end();
  std::string name = isFound ? rule->strategyName : "";
  bool goesOn = isFound && name == _microName.Get();
  _microIndex.Set(Store(), goesOn ? _microIndex.Get() + 1 : 0);
  _microName.Set(Store(), name);
  return isFound ? &*rule : nullptr;
}

float RoundScheduler::TargetScore(const MacroRule& macro, const MicroRule* micro,
                                  const PlayerNumbers& player) {
  float base = _tools.Words().GetSpecialValue(macro.ts, player);
  auto& range = macro.userTsGrowth;
  float growth = range.size() == 2 ? _tools.Luck().Range(range[0], range[1]) : 0;
  float ease = NextFuuuTarget(macro, player), adjustment = MicroAdjustment(micro);
  float target = base * (1 - (ease + adjustment) / 10) * (1 + growth / 10);
  Log(fmt::format("GameStrategyManager-------- macro_strategy user_ts_growth: {}", growth));
  Log(fmt::format("GameStrategyManager-------- macro_strategy fuuu_target: {}", ease));
  Log(fmt::format("GameStrategyManager-------- micro_strategy fuuu_target: {}", adjustment));
  Log(fmt::format("GameStrategyManager-------- 目标分数: {}", target));
  return target;
}

// One step further in the sequence with every round, until a new best starts it again.
float RoundScheduler::NextFuuuTarget(const MacroRule& macro, const PlayerNumbers& player) {
  auto& sequence = macro.fuuuTargetSeq;
  if (sequence.empty()) return 0;
  int index = player.roundsWithBest > 0 ? 0 : LastOr(_fuuuIndex.Get(), sequence.size());
  _fuuuIndex.Set(Store(), index + 1);
  return sequence[static_cast<size_t>(index)];
}

float RoundScheduler::MicroAdjustment(const MicroRule* micro) {
  if (!micro || micro->fuuuTargetAdjSeq.empty()) return 0;
  _microIndex.Set(Store(), LastOr(_microIndex.Get(), micro->fuuuTargetAdjSeq.size()));
  return micro->fuuuTargetAdjSeq[static_cast<size_t>(_microIndex.Get())];
}

std::string RoundScheduler::NextScript(const MacroRule& macro) {
  auto& cycle = macro.scriptCycle;
  int index = _scriptIndex.Get();
  if (index < 0 || index >= static_cast<int>(cycle.size())) index = 0;
  _scriptIndex.Set(Store(), index + 1);
  return cycle[static_cast<size_t>(index)];
}

}  // namespace game
