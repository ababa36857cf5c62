#pragma once
#include <string_view>

#include "controls/Button.h"
#include "scene/Object.h"

namespace game {

// The way from a round's result to the daily challenge: into today's level, or to the calendar when that is
// won.
class DailyShortcut : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Object> alert, done;
  Fields(alert, done)

  void Shown() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "daily"

 private:
  std::string_view _status;
};

}  // namespace game
