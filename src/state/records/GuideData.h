#pragma once
#include "base/Fields.h"

namespace game {

// How far the player has come in the first game's guide.
struct GuideData {
  int step = 0;
  bool end = false;

  Fields(step, end)
};

}  // namespace game
