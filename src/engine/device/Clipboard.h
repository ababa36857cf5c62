#pragma once
#include <string>
#include <string_view>

namespace engine {

// What the player has copied, for other programs too when there is a window.
class Clipboard {
 public:
  static void Put(std::string_view text);
  static const std::string& Last();  // what the game has put there
};

}  // namespace engine
