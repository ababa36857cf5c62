#pragma once
#include <functional>
#include <string>

#include "input/Press.h"
#include "scene/Object.h"

namespace OVF {

// Tells plain functions what the player does to an object, whatever else it is:
//
//   UGUIEventListener::Get(gift).onClick = [this](engine::Object&) { OpenGift(); };
class UGUIEventListener : public engine::Pressable {
 public:
  using VoidDelegate = std::function<void(engine::Object&)>;
  using BoolDelegate = std::function<void(engine::Object&, bool)>;
  using IntDelegate = std::function<void(engine::Object&, int)>;
  using FloatDelegate = std::function<void(engine::Object&, float)>;
  using StringDelegate = std::function<void(engine::Object&, const std::string&)>;

  static UGUIEventListener& Get(engine::Object& object) { return object.GetOrAdd<UGUIEventListener>(); }

  VoidDelegate onClick;     // a finger came down on it and left it there
  VoidDelegate onPointIn;   // down
  VoidDelegate onPointOut;  // up, wherever the finger is by then
  BoolDelegate onHover;     // the finger that pressed it is above it, or no longer
  // When it is a switch, a slider, a list that scrolls, a choice or a text field.
  BoolDelegate onToggleChanged;
  FloatDelegate onSliderChanged;
  FloatDelegate onScrollbarChanged;  // how far the finger has pulled it: 0 is its beginning, 1 its end
  IntDelegate onDrapDownChanged;
  StringDelegate onInputFieldChanged;
  VoidDelegate onSubmit;  // the text is complete

  void Created() override;
  void Pressed(const engine::Finger&) override;
  void Dragged(const engine::Finger& finger) override;
  void Released(const engine::Finger&, bool onIt) override;
  void Cancelled(const engine::Finger&) override;

 private:
  void Hover(bool above);
  void Switched(bool on);
  void Slid(float value);
  void Chose(int line);
  void Wrote(const std::string& text);
  void Entered(const std::string& text);
  bool _isAbove = false;
};

}  // namespace OVF
