#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "strategy/engine/Condition.h"

namespace game::GameStrategyModule {

class StageTools;

struct BlockWeight {
  int id = 0;
  float weight = 0;
  Fields(id, weight)
};

// What a special rule does when its conditions hold; a game decides what the name means.
struct SpecialRuleAction {
  std::string name;
  std::string rule;  // JSON
};

// Draws blocks by weight, from the first pool whose condition holds. Special rules may put a pool of their
// own before the others.
class BlockPools {
 public:
  explicit BlockPools(StageTools& tools) : _tools(tools) {}
  virtual ~BlockPools() = default;

  virtual void ParseConfig(std::string_view config, std::string_view specialConfig);
  // None when no pool's condition holds.
  virtual std::optional<std::vector<BlockWeight>> GetBlocksWeight(const BaseConditionData& data);
  virtual std::vector<int> GetBlockIds(const std::vector<BlockWeight>& blocks, int count);
  virtual std::optional<std::vector<BlockWeight>> DoSpecialAction(const SpecialRuleAction&) { return {}; }

 protected:
  StageTools& _tools;

 private:
  struct BlockWeightConditions {
    std::shared_ptr<Condition> condition;
    std::vector<BlockWeight> blocks;
    int text = 0;  // in the log's memory
  };
  struct SpecialBlockWeightRule {
    std::string name;
    MultiCondition conditions;
    std::vector<SpecialRuleAction> actions;
  };
  std::vector<BlockWeightConditions> _pools;
  std::vector<SpecialBlockWeightRule> _specialRules;

  BlockWeightConditions ReadPool(const engine::Json& json);
  void ReadSpecialRules(const engine::Json& json);
  std::optional<std::vector<BlockWeight>> FromSpecialRules(const BaseConditionData& data);
  int GetBlockId(const std::vector<BlockWeight>& blocks);
};

}  // namespace game::GameStrategyModule
