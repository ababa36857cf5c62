#pragma once
#include <vector>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "controls/Scroll.h"

namespace game {

// The way through the levels of a mini game: what lies behind the player, where he stands, where gifts wait,
// and the endless level at its end. A long way is scrolled to where he is.
class LevelTrack : public engine::Component {
 public:
  engine::Ref<engine::Scroll> window;
  engine::Ref<engine::Object> way;
  engine::Ref<engine::Image> passed, endless;
  Fields(window, way, passed, endless)

  // A level beyond the last one is the endless one.
  void Show(int levels, int current, const std::vector<int>& gifts);

 private:
  void AddLevel(int level, int current, float at, bool hasGift);
};

}  // namespace game
