#pragma once
#include <string_view>

#include "assets/SpriteSheet.h"

namespace engine {

// Every picture of the game by name: "block/blue-3". The sheet is opened with its first use, and
// grows when downloads bring more pictures.
class Pictures {
 public:
  static const Sprite* Find(std::string_view name);  // null and one line in the log when there is none
  static const SpriteSheet& Sheet();
  // The pages of what was found since the last call: it will be seen soon, so they can be read in good time.
  static std::vector<int> TakeWantedPages();
  static void Reset();
};

}  // namespace engine
