#pragma once
#include "fonts/Fonts.h"

namespace engine {

// The fonts of the installed content, opened with their first use.
class Lettering {
 public:
  static Fonts& All();
  static void Reset();
};

}  // namespace engine
