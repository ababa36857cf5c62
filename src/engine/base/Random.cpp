#include "base/Random.h"

#include <chrono>

namespace engine {

namespace {
uint64_t SeedFromClock() {
  return static_cast<uint64_t>(std::chrono::high_resolution_clock::now().time_since_epoch().count());
}
}  // namespace

Random& Random::Shared() {
  static Random shared(SeedFromClock());
  return shared;
}

Random& Random::OfBeauty() {
  static Random beauty(1);
  return beauty;
}

void Random::Reset() {
  Shared().Seed(SeedFromClock());
  OfBeauty().Seed(1);
}

// SplitMix64: each state follows from the one before by a fixed step and is then stirred well.
uint64_t Random::Next() {
  uint64_t mixed = _state += 0x9e3779b97f4a7c15;
  mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
  mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
  return mixed ^ (mixed >> 31);
}

int Random::Int(int min, int max) {
  if (max <= min) return min;
  return static_cast<int>(min + static_cast<int64_t>(Below(static_cast<uint64_t>(int64_t{max} - min) + 1)));
}

double Random::Real() { return static_cast<double>(Next() >> 11) * 0x1p-53; }

uint64_t Random::Below(uint64_t count) {
  // The last, incomplete run of numbers would favour the small ones: draw again.
  uint64_t surplus = -count % count;
  uint64_t drawn;
  do drawn = Next();
  while (drawn < surplus);
  return drawn % count;
}

}  // namespace engine
