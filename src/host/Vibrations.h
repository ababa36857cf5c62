#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// How the phone vibrates at each moment of the game, and whether it may at all.
struct Vibrations {
  struct Pattern {
    std::vector<int64_t> parts;  // pauses and pulses in turn, in milliseconds
    std::vector<int> strengths;
    int repeat = -1;
    Fields(As(parts, "mode"), As(strengths, "vibration_intensity"), repeat)
  };

  std::string experiment;  // for reports
  std::string state = "off";
  std::string means;  // "haptics": with the short taps that a keyboard gives
  Pattern remove, combo, special_gold, special_blue_select, special_blue_split, bestscore_ingame,
      bestscore_roundover, roundover, play, replay, upward, move, event_items_collect, event_move,
      event_remove, bomber, hammer, shuffle;
  Fields(As(experiment, "ESID"), As(state, "switchflag"), As(means, "vibration_mode"), remove, combo,
         special_gold, special_blue_select, special_blue_split, bestscore_ingame, bestscore_roundover,
         roundover, play, replay, upward, move, event_items_collect, event_move, event_remove, bomber, hammer,
         shuffle)

  bool AreOn() const { return state == "on"; }
  bool AreTaps() const { return means == "haptics"; }
  static Vibrations Read(const Topic& topic);
};
inline RemoteRecord<Vibrations> vibrations{"topic-8a21ixizu"};

}  // namespace game
