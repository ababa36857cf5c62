#pragma once
#include "base/Task.h"

namespace game {

// Players from made-up advertisements, for developers who want to see what the game does for them.
class SampleSource {
 public:
  static void TryRules();         // the first step that is told of such a player stands in the log
  static engine::Task<> TryAd();  // a network names its ad; when this ends, everybody has heard of it
};

}  // namespace game
