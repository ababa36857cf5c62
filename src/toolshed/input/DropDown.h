#pragma once
#include "base/Event.h"
#include "base/Fields.h"
#include "input/Press.h"
#include "scene/Object.h"

namespace OVF {

// A choice out of a short list. A tap opens it; the next one takes the line under the finger and closes it.
class DropDown : public engine::Pressable {
 public:
  int chosen = 0;
  engine::Ref<engine::Object> list;  // below this object; each object in it is a line
  Fields(chosen, list)

  engine::Event<int> changed;

  void Created() override;
  void Released(const engine::Finger& finger, bool onIt) override;
};

}  // namespace OVF
