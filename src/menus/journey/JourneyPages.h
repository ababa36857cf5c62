#pragma once

namespace game {

// The screens of the journey: its map, its boards' headers and its dialogs.
class JourneyPages {
 public:
  static void Open();
};

}  // namespace game
