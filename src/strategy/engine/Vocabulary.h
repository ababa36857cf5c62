#pragma once
#include <memory>
#include <string_view>

#include "strategy/engine/Condition.h"

namespace game::GameStrategyModule {

class StageTools;

// Makes conditions from their names in the configuration texts. A game derives from it to add conditions and
// keywords of its own.
class Vocabulary {
 public:
  explicit Vocabulary(StageTools& tools) : _tools(tools) {}
  virtual ~Vocabulary() = default;

  // None for an unknown name.
  virtual std::shared_ptr<Condition> CreateCondition(std::string_view name, std::string_view text);
  // The members of a JSON object, each a condition's name with its value.
  MultiCondition CreateMultiCondition(const engine::Json& conditions);

  float GetSpecialValue(const SpecialValue& value, const BaseConditionData& data);
  virtual float GetKeyWordValue(std::string_view keyword, const BaseConditionData& data);

 protected:
  StageTools& _tools;
};

}  // namespace game::GameStrategyModule
