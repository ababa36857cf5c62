/*
 * Keeps a component in step with its object: Follow turns changes of visibility into Shown and
 * Hidden, and End closes its life. Step routines get their list on first use and stop with hiding
 * or ending.
 */
#include "scene/Component.h"

#include "base/Failure.h"
#include "scene/Object.h"
#include "scene/World.h"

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
  _on = on;
  if (_created && IsAlive()) Follow();
}

// Shown or hidden: it is told once of each change, whatever the reason.
void Component::Follow() {
  bool visible = _owner->IsVisible();
  if (!visible) StopRoutines();
  if (visible && !_started) World::WillStart(*this);
  // Being switched off counts as hidden here, but routines stop only when the object itself is
  // invisible.
  if (_shown == (visible && _on)) return;
  _shown = !_shown;
  Guarded([&] { _shown ? Shown() : Hidden(); }, [&] { return _owner->Path(); });
}

void Component::End() {
  StopRoutines();
  // Hidden comes before Destroyed, and only if it was shown.
  if (std::exchange(_shown, false)) Guarded([&] { Hidden(); });
  if (_created) Guarded([&] { Destroyed(); });
}

}  // namespace engine
