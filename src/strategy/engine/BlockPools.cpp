#include "strategy/engine/BlockPools.h"

#include <fmt/format.h>

#include <algorithm>

#include "strategy/engine/RuleReading.h"
#include "strategy/engine/StageTools.h"
#include "strategy/engine/Vocabulary.h"

namespace game::GameStrategyModule {

using engine::Json;

void BlockPools::ParseConfig(std::string_view config, std::string_view specialConfig) {
  _pools.clear();
  EachRule(_tools.Log(), "block_weight", Need(Json::Parse(config), "block_weight"),
           [&](const Json& pool) { _pools.push_back(ReadPool(pool)); });
  _specialRules.clear();
  if (!specialConfig.empty()) ReadSpecialRules(Json::Parse(specialConfig));
}

BlockPools::BlockWeightConditions BlockPools::ReadPool(const Json& json) {
  BlockWeightConditions pool;
  for (auto& [name, value] : json.All()) {
    if (name != "weight_cfg") {
      pool.condition = _tools.Words().CreateCondition(name, value.Text());
      pool.text = _tools.Log().RecodeConfig(value.Text());
      continue;
    }
    for (const Json& pair : NeedList(json, name)) {
      std::vector<float> numbers = FloatList(pair);
      if (numbers.size() < 2) throw engine::JsonError("expected [block, weight], not " + pair.Text());
      pool.blocks.push_back({static_cast<int>(numbers[0]), numbers[1]});
    }
  }
  return pool;
}

void BlockPools::ReadSpecialRules(const Json& json) {
  for (auto& [name, pairs] : json.All()) {
    EachPair(pairs, [&](const Json& conditions, const Json& actions) {
      SpecialBlockWeightRule rule{name, _tools.Words().CreateMultiCondition(conditions), {}};
      for (auto& [action, value] : actions.All()) rule.actions.push_back({action, value.Text()});
      _specialRules.push_back(std::move(rule));
    });
  }
}

std::optional<std::vector<BlockWeight>> BlockPools::GetBlocksWeight(const BaseConditionData& data) {
  if (auto special = FromSpecialRules(data)) return special;
  auto pool = std::ranges::find_if(
      _pools, [&](auto& pool) { return pool.condition && pool.condition->IsMatch(data); });
  StrategyLog& log = _tools.Log();
  if (pool == _pools.end()) {
    log.LogWarning("块权重模块：未找到相关规则");
    return {};
  }
  log.Log("块权重模块：选择块池：" + log.GetRecodeConfig(pool->text));
  return pool->blocks;
}

std::optional<std::vector<BlockWeight>> BlockPools::FromSpecialRules(const BaseConditionData& data) {
  StrategyLog& log = _tools.Log();
  for (const SpecialBlockWeightRule& rule : _specialRules) {
    if (!rule.conditions.IsMatch(data)) continue;
    log.Log("块权重模块：匹配到特殊规则：" + rule.name);
    for (const SpecialRuleAction& action : rule.actions) {
      auto blocks = DoSpecialAction(action);
      if (!blocks) continue;
      log.Log(fmt::format("块权重模块：使用特殊规则：{}，块ID：{}，{}", rule.name,
                          engine::ToJson(*blocks).Text(), action.name));
      return blocks;
    }
  }
  log.Log(_specialRules.empty() ? "块权重模块：无特殊规则" : "块权重模块：没有匹配到特殊规则");
  return {};
}

std::vector<int> BlockPools::GetBlockIds(const std::vector<BlockWeight>& blocks, int count) {
  std::vector<int> ids;
  for (int i = 0; i < count; ++i) ids.push_back(GetBlockId(blocks));
  return ids;
}

int BlockPools::GetBlockId(const std::vector<BlockWeight>& blocks) {
  float sum = 0;
  for (const BlockWeight& block : blocks) sum += block.weight;
  float draw = _tools.Luck().Range(0, sum);
  for (const BlockWeight& block : blocks) {
    draw -= block.weight;
    if (draw <= 0) return block.id;
  }
  _tools.Log().LogWarning("块权重模块：未找到能用块");
  return DefaultBlockId;
}

}  // namespace game::GameStrategyModule
