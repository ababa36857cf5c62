#pragma once
#include <string_view>

#include "ads/services/AdServices.h"
#include "base/Json.h"

namespace game {

// Each paid ad is reported twice: at once, with what it has earned, and then with how it stands among all
// that the player has seen. An ad from a unit that isn't ours is reported as unknown.
class PaidAds {
 public:
  static void TellEarned(AdKind format, const AdInfo& ad, bool isOurs, std::string_view entrance);
  static void TellStanding(AdKind format, const AdInfo& ad, bool isOurs, std::string_view entrance);

  // The level of a mode, or the number of the round; none on the journey.
  static void AddLevel(engine::Json& values);
  static std::string_view PlaceOfPlay(std::string_view onJourney);  // "main_game", "daily_challenge" or that
};

}  // namespace game
