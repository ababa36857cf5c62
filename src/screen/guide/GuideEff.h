#pragma once
#include <span>
#include <string_view>

#include "screen/guide/GuideText.h"
#include "screen/guide/GuideVeil.h"
#include "screen/guide/SlidePointer.h"

namespace game {

// The guide's picture over the board for one slide that the player is to make: only the blocks are lit, a
// hand shows the slide, and Kip says a few words when the lesson has any. It stands in the middle of the
// board and lets all touches through.
class GuideEff : public engine::Component {
 public:
  engine::Ref<GuideVeil> guideMask;
  engine::Ref<SlidePointer> pointer;
  engine::Ref<GuideText> tip;
  engine::Ref<engine::Object> goals;  // what is to be collected
  Fields(guideMask, pointer, tip, goals)

  void ShowSlide(std::span<const int> slide, bool withReadyRow);
  void UpdateText(std::string_view id);  // "": Kip says nothing
};

}  // namespace game
