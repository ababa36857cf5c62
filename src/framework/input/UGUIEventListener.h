#pragma once
#include <functional>

#include "input/Press.h"
#include "scene/Object.h"

namespace OVF {

// Tells plain functions what fingers do to an object, whatever else it is:
//
//   UGUIEventListener::Get(gift).onClick = [this](engine::Object&) { OpenGift(); };
class UGUIEventListener : public engine::Pressable {
 public:
  using VoidDelegate = std::function<void(engine::Object&)>;
  using BoolDelegate = std::function<void(engine::Object&, bool)>;

  static UGUIEventListener& Get(engine::Object& object) { return object.GetOrAdd<UGUIEventListener>(); }

  VoidDelegate onClick;     // a finger came down on it and left it there
  VoidDelegate onPointIn;   // down
  VoidDelegate onPointOut;  // up, wherever the finger is by then
  BoolDelegate onHover;     // the finger that pressed it is above it, or no longer

  void Created() override;
  void Pressed(const engine::Finger&) override;
  void Dragged(const engine::Finger& finger) override;
  void Released(const engine::Finger&, bool onIt) override;
  void Cancelled(const engine::Finger&) override;

 private:
  void Tell(const VoidDelegate& listener);
  void Hover(bool above);
  bool _isAbove = false;
};

}  // namespace OVF
