#pragma once
#include "base/Fields.h"
#include "scene/Component.h"

namespace engine {

// A picture before the text of its label. Together they stand in the middle, however long the text is in the
// player's language.
class LeadingIcon : public Component {
 public:
  Ref<Object> icon;  // lies in the label's object
  float gap = 24;
  Fields(icon, gap)

  void Shown() override { Arrange(); }
  void AfterFrame() override { Arrange(); }

 private:
  void Arrange();
};

}  // namespace engine
