#pragma once
#include <filesystem>

namespace engine {

// In a browser the game begins before its large files have come. Whoever reads one that is still on its way
// lets the whole game wait for it; who can do without it for a moment asks here first, and it comes next.
class Arrivals {
 public:
  static bool IsHere(const std::filesystem::path& file);
};

}  // namespace engine
