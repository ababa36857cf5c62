#include "controls/Switch.h"

#include "scene/Object.h"

namespace engine {

void Switch::Created() {
  if (mark) mark->Show(on);
}

void Switch::Released(const Finger&, bool onIt) {
  if (onIt) Set(!on);
}

void Switch::Set(bool isOn) {
  if (on == isOn || (group && !isOn)) return;
  Turn(isOn);
  if (!group) return;
  std::vector<Switch*> all;
  group->CollectBelow(all);
  for (Ref<Switch> other : std::vector<Ref<Switch>>(all.begin(), all.end()))
    if (other && other != this && other->on) other->Turn(false);
}

void Switch::Turn(bool isOn) {
  on = isOn;
  if (mark) mark->Show(on);
  changed(on);
}

}  // namespace engine
