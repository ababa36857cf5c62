#pragma once
#include <set>

namespace engine {

// Its buttons that are held. Together they are one finger, see Touches.
class Mouse {
 public:
  static inline std::set<int> buttons;
};

}  // namespace engine
