#pragma once
#include <string_view>

#include "base/Json.h"
#include "state/neighbours/Journey.h"

namespace game {

// What our own servers hear of the journey.
class JourneyReports {
 public:
  // A player's first journey.
  enum class Step {
    Unlocked,
    TappedShortcut,
    OpenedMap,
    SawTheme,
    EnteredLevel1,
    SawTip,
    PassedLevel1,
    EnteredLevel2,
    PassedLevel2
  };

  // Also names the journey, and the level and the way there where they are given.
  static void Tell(std::string_view event, engine::Json values = {}, int level = -1,
                   std::string_view entrance = "");
  // A way that leads to the journey: the player sees it, and takes it.
  static void EntranceShown(std::string_view entrance);
  static void EntranceTaken(std::string_view entrance);

  // --- told once in the life of an installation ---
  static void Took(Step step);
  static void Took(JourneyUnlockStep step);
};

}  // namespace game
