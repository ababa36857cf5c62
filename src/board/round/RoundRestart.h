#pragma once
#include <optional>
#include <string_view>

#include "state/neighbours/Ads.h"

namespace game {

// The player gives up a running round for a new one.
class RoundRestart {
 public:
  // False, and nothing happens, while the board moves. `adPlace` tells for what an ad may come, if any;
  // `button` is how the one that was tapped is reported.
  static bool Restart(std::optional<AdPlace> adPlace, std::string_view button = "reply_button_inside_click");
};

}  // namespace game
