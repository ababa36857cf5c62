#pragma once
#include <string_view>

#include "base/Json.h"

namespace game {

// What our own servers hear of the journey.
class JourneyReports {
 public:
  // Also names the journey, and the level and the way there where they are given.
  static void Tell(std::string_view event, engine::Json values = {}, int level = -1,
                   std::string_view entrance = "");
};

}  // namespace game
