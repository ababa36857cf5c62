#include "menus/chat/LinkTaps.h"

#include <fmt/format.h>

#include "controls/Button.h"
#include "scene/Object.h"

namespace game {

void LinkTaps::Created() {
  if (auto label = Owner().Get<engine::Label>()) label->catches = true;
}

void LinkTaps::Released(const engine::Finger& finger, bool onIt) {
  auto label = Owner().Get<engine::Label>();
  int link = onIt && label ? label->LinkAt(Owner().FromScreen(finger.at)) : -1;
  auto dialog = Owner().GetAbove<engine::Operator>();
  if (link >= 0 && dialog) dialog->Operate("link", fmt::format("{}", link));
}

}  // namespace game
