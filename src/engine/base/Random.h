#pragma once
#include <cstddef>
#include <cstdint>
#include <utility>

namespace engine {

// Luck. The same seed gives the same rows on every machine, so a puppet's script, a replay and a bug report
// all see the round that the player saw. Whatever the game leaves to chance asks the shared one.
class Random {
 public:
  explicit Random(uint64_t seed) : _state(seed) {}

  static Random& Shared();    // seeded from the clock until somebody chooses a seed
  static Random& OfBeauty();  // for sparks and shakes: what is only seen must never change how a round goes
  void Seed(uint64_t seed) { _state = seed; }
  static void Reset();

  uint64_t Next();
  int Int(int min, int max);  // both ends included, each number equally likely
  double Real();              // from 0 up to, but never, 1
  double Real(double low, double high) { return low + (high - low) * Real(); }

  // One item of a list that isn't empty.
  auto& Pick(auto& list) { return list[Below(list.size())]; }
  // Every order is equally likely.
  void Shuffle(auto& list) {
    for (size_t left = list.size(); left > 1; --left) {
      size_t drawn = Below(left);
      using std::swap;
      if (drawn != left - 1) swap(list[left - 1], list[drawn]);
    }
  }

 private:
  uint64_t _state;
  uint64_t Below(uint64_t count);
};

}  // namespace engine
