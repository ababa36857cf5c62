#include "scene/Component.h"

#include "scene/Object.h"

namespace engine {

Component::Component() = default;
Component::~Component() = default;

int Component::Run(Task<> routine) {
  if (!IsAlive()) return 0;
  if (!_routines) _routines = std::make_unique<Tasks>(Phase::Steps);
  return _routines->Start(std::move(routine));
}

void Component::Stop(int routine) {
  if (_routines) _routines->Stop(routine);
}

void Component::StopRoutines() {
  if (_routines) _routines->StopAll();
}

bool Component::IsRunning(int routine) const { return _routines && _routines->IsRunning(routine); }

bool Component::Draws() const { return _on && (_wants & WantsDraw) != 0; }

void Component::SwitchOn(bool on) {
  if (_on == on) return;
  _on = on;
  if (!_created || !_owner->IsVisible()) return;
  if (on && !_shown) {
    _shown = true;
    Shown();
  } else if (!on && _shown) {
    _shown = false;
    Hidden();
  }
}

}  // namespace engine
