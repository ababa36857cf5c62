#pragma once
#include "canvas/Image.h"
#include "canvas/Label.h"
#include "controls/Button.h"

namespace game {

struct Tool;

// One tool in the chest: its picture, and on the back what it does.
class ToolCard : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Object> front, back;
  engine::Ref<engine::Label> title, text, count;
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Button> get;     // asks the dialog, with the tool's name
  engine::Ref<engine::Object> getOff;  // in its place when there is none left
  Fields(front, back, title, text, count, icon, get, getOff)

  void Show(const Tool& tool, bool isLeft);
  bool Operate(std::string_view operation, std::string_view argument) override;  // "turn"

 private:
  void Turn();
  bool _isTurning = false;
};

}  // namespace game
