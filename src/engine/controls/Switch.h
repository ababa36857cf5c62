#pragma once
#include "base/Event.h"
#include "base/Fields.h"
#include "input/Press.h"

namespace engine {

// On or off: a line of the settings, or one of several tabs. A tap turns it over.
class Switch : public Pressable {
 public:
  bool on = false;
  Ref<Object> mark;   // seen while it is on
  Ref<Object> group;  // of all switches in there one is on, and only another one can turn it off
  Fields(on, mark, group)

  Event<bool> changed;  // also when code turns it over

  void Set(bool isOn);

  void Created() override;
  void Released(const Finger&, bool onIt) override;

 private:
  void Turn(bool isOn);
};

}  // namespace engine
