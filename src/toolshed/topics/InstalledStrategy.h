#pragma once
#include <string>
#include <string_view>

#include "app/Tools.h"

namespace game {

// A line strategy that came with the game, for one that the phone's settings don't hold. The value under a
// key as JSON; "" when it can't be had.
inline std::string GetStringFromMainGameStrategy(std::string_view key) {
  return Tools::GetStringFromResources("MainGameStrategy", key);
}

}  // namespace game
