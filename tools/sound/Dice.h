#pragma once
#include <cstdint>

namespace tools {

// The same numbers in every build, so that a sound never changes by itself.
class Dice {
 public:
  double Next() {  // 0 to 1
    _seed = _seed * 1664525 + 1013904223;
    return _seed / 4294967296.0;
  }

 private:
  uint32_t _seed = 1;
};

}  // namespace tools
