#pragma once
#include <string>

#include "base/Fields.h"

namespace game {

// The last answer of a remote switch, and how often it has changed its mind since the first one.
struct VTSwitch {
  std::string switchString;
  int changeCount = 0;

  Fields(switchString, changeCount)
};

}  // namespace game
