#include "menus/settings/SwitchLine.h"

#include "motion/Tween.h"

namespace game {

using engine::Object;
using engine::Tween;

namespace {

constexpr float slideSeconds = 0.16f;
constexpr float knobWay = 32;  // to either side of the middle

}  // namespace

void SwitchLine::ShowState(bool isOn) {
  bool isFirst = !std::exchange(_isKnown, true);
  if (!isFirst && isOn == _isOn) return;
  _isOn = isOn;
  engine::Tweens::Stop(_sliding);
  float to = isOn ? 1 : 0;
  if (isFirst) return Place(to);
  _sliding = Start(Tween::Value(&Owner(), _share, to, slideSeconds, [this](float share) { Place(share); })
                       .With(engine::Ease::OutQuad)
                       .Unscaled());
}

void SwitchLine::Place(float share) {
  _share = share;
  lit->alpha = share;
  knob->SetPosition({knobWay * (2 * share - 1), knob->Position().y});
}

bool SwitchLine::Operate(std::string_view operation, std::string_view argument) {
  if (operation != "switch") return false;
  std::string asked = command + (_isOn ? "_close" : "_open");
  Object* above = Owner().Parent();
  engine::Operator* dialog = above ? above->GetAbove<engine::Operator>() : nullptr;
  return dialog && dialog->Operate(asked, argument);
}

}  // namespace game
