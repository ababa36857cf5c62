#pragma once

namespace engine {

struct FrameRate {
  static inline int target = 0;  // pictures a second at most; 0: as many as the screen takes
};

}  // namespace engine
