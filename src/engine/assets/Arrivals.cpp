#include "assets/Arrivals.h"

namespace engine {

// What is installed lies on the disk.
bool Arrivals::IsHere(const std::filesystem::path&) { return true; }
bool Arrivals::Await(const std::filesystem::path&) { return true; }

}  // namespace engine
