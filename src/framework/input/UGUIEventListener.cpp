/*
 * Turns the presses on one object into calls of the plain functions set on it, and remembers
 * whether the finger is above so that onHover is told of changes only.
 */
#include "input/UGUIEventListener.h"

#include "canvas/Graphic.h"

namespace OVF {

void UGUIEventListener::Created() {
  if (auto graphic = Owner().Get<engine::Graphic>()) graphic->catches = true;
}

// The listener may be replaced, or the object destroyed, by what it does.
void UGUIEventListener::Tell(const VoidDelegate& listener) {
  if (VoidDelegate now = listener) now(Owner());
}

void UGUIEventListener::Hover(bool above) {
  if (std::exchange(_isAbove, above) == above) return;
  if (BoolDelegate now = onHover) now(Owner(), above);
}

void UGUIEventListener::Pressed(const engine::Finger&) {
  Hover(true);
  Tell(onPointIn);
}

void UGUIEventListener::Dragged(const engine::Finger& finger) {
  Hover(Owner().Rect().Contains(Owner().FromScreen(finger.at)));
}

void UGUIEventListener::Released(const engine::Finger&, bool onIt) {
  // onPointOut and onClick may destroy the listener, so the reference is asked again before each
  // further step. Let go elsewhere, the finger gives onPointOut without onClick.
  engine::Ref<UGUIEventListener> self(this);
  Tell(onPointOut);
  if (self && onIt) Tell(onClick);
  if (self) Hover(false);
}

void UGUIEventListener::Cancelled(const engine::Finger&) {
  engine::Ref<UGUIEventListener> self(this);
  Tell(onPointOut);
  if (self) Hover(false);
}

}  // namespace OVF
