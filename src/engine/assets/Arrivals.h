#pragma once
#include <filesystem>

namespace engine {

// In a browser the game begins before its large files have come. Whoever reads one that is still on its way
// halts the whole page for it; who can do without it for a moment asks here first, and it comes next.
class Arrivals {
 public:
  static bool IsHere(const std::filesystem::path& file);
  // For what the player is to see now: asked in each frame, and when it takes long he sees that it is coming.
  static bool Await(const std::filesystem::path& file);
};

}  // namespace engine
