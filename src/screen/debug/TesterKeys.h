#pragma once
#include "controls/Button.h"

namespace game {

// Two short cuts for testers: "delAllData" forgets everything that is stored, as on a new phone, and
// "addScore" gives the running round a high score. Only debug builds know them.
class TesterKeys : public engine::Component, public engine::Operator {
 public:
  bool Operate(std::string_view operation, std::string_view argument) override;
};

}  // namespace game
