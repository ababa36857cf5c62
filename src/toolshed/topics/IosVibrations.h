#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "host/topics/Topic.h"

namespace game {

// How an iPhone vibrates: other phones ask Vibrations. The moments are called as there.
class IosVibrations {
 public:
  static bool AreOn() { return All().IsOn("switchflag"); }
  static std::string Experiment() { return All().Text("ESID"); }  // for reports
  // Its pauses and pulses in turn.
  static std::vector<int> PatternOf(std::string_view moment) {
    std::vector<int> pattern;
    (All() / moment).Read("mode", pattern, {0, 0});
    return pattern;
  }

 private:
  static Topic All() { return Topic("topic-8ehqufccb") / "configs"; }
};

}  // namespace game
