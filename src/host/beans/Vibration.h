/*
 * Keeps one vibration pattern for each moment of the game, with a switch and a mode beside them.
 * ShakeConfig holds the patterns by value, so a moment left out still has one, with empty lists. A
 * new moment needs both a member and a place in Fields.
 */
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

// Pauses and pulses in turn, in milliseconds.
struct ShakeStrategy {
  std::vector<int64_t> mode;
  std::vector<int> vibration_intensity;
  // Starts at -1, so that an unset repeat differs from a configured 0.
  int repeat = -1;
  Fields(mode, vibration_intensity, repeat)
};

// The vibration for each moment of the game.
struct ShakeConfig {
  std::string ESID;
  // A word, not a bool: code must compare the text, and it is off until configured.
  std::string switchflag = "off";
  std::string VibrationMode;
  ShakeStrategy remove;
  ShakeStrategy combo;
  ShakeStrategy special_gold;
  ShakeStrategy special_blue_select;
  ShakeStrategy special_blue_split;
  ShakeStrategy bestscore_ingame;
  ShakeStrategy bestscore_roundover;
  ShakeStrategy roundover;
  ShakeStrategy play;
  ShakeStrategy replay;
  ShakeStrategy upward;
  ShakeStrategy move;
  ShakeStrategy event_items_collect;
  ShakeStrategy event_move;
  ShakeStrategy event_remove;
  ShakeStrategy bomber;
  ShakeStrategy hammer;
  ShakeStrategy shuffle;
  Fields(ESID, switchflag, As(VibrationMode, "vibration_mode"), remove, combo, special_gold,
         special_blue_select, special_blue_split, bestscore_ingame, bestscore_roundover, roundover, play,
         replay, upward, move, event_items_collect, event_move, event_remove, bomber, hammer, shuffle)
};

}  // namespace game
