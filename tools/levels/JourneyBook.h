#pragma once

namespace game {

// The levels of all journeys, and the boards with few moves between them.
class JourneyBook {
 public:
  static void Make();        // into content/journeys
  static void MakeSlidle();  // likewise
};

}  // namespace game
