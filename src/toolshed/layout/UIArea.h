#pragma once
#include "base/Fields.h"
#include "scene/Component.h"

namespace OVF {

// Keeps its object within what holes, corners and system bars leave free of the screen. Or, with
// `applyAspectRatio`, shrinks and grows it with the screen as long as that has a shape between the two given.
class UIArea : public engine::Component {
 public:
  bool applyAspectRatio = false;
  engine::Vec2 aspectRatio1{3, 4}, aspectRatio2{9, 16};
  engine::Vec2 referenceSize{1080, 1920};
  float matchFactor = 0.5f;  // whether its width (0) or its height (1) counts
  bool useSafeWidth = true, useSafeHeight = true;
  Fields(applyAspectRatio, aspectRatio1, aspectRatio2, referenceSize, matchFactor, useSafeWidth,
         useSafeHeight)

  void Created() override;

 private:
  void ScaleTo(engine::Vec2 room);
};

}  // namespace OVF
