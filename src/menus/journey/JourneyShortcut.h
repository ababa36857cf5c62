#pragma once
#include "canvas/Image.h"
#include "controls/Button.h"

namespace game {

// The way from a round's result to the journey. Here a new one opens when it is due, and the first of all is
// pointed out by a hand.
class JourneyShortcut : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Object> button;
  engine::Ref<engine::Image> icon;
  Fields(button, icon)

  void Shown() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "journey"

 private:
  static bool IntroduceNewMode();
};

}  // namespace game
