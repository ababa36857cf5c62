#pragma once

namespace game {

// The guide's part of the board's screen: its components, and the lessons from which the first rows come.
class GuideRoom {
 public:
  static void Open();
};

}  // namespace game
