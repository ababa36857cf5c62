#pragma once
#include <string>

#include "base/Fields.h"

namespace game {

// Where in the game an ad between two screens may come.
enum class InterAdEntrance { RoundOver, RoundStart, ColdStart, WarmStart, Replay, BonusGameOver };

// The plan for one entrance. Chance and daily cap grow from their start to their top values while the player
// stays. Start day 0 switches the entrance off, cap 0 means no cap.
struct Entrance {
  int startday = 0;
  float startrate = 0, toprate = 0;
  int startcap = 0, topcap = 0;
  int duration = 1;  // days from start to top
  // Only when the game is opened: its own pause between ads, and how long (in seconds) to wait for one.
  int independentColdTime = 0;
  int waitTime = 0;
  int popInGameTime = 0;

  Fields(startday, startrate, toprate, startcap, topcap, duration, independentColdTime, waitTime,
         popInGameTime)
};

// When an ad may come between two screens at all. New players are left alone until they have played
// `start_time_num` rounds, sessions or days.
struct InterAdsConfig {
  float cool_time = 0;  // seconds between two of them
  std::string start_time_unit;
  int start_time_num = 0;
  Entrance roundover, roundstart, coldstart, warmstart, replay, bonusgameover;

  Fields(cool_time, start_time_unit, start_time_num, roundover, roundstart, coldstart, warmstart, replay,
         bonusgameover)
};

// How many of them have come today, by entrance.
struct InterAdsEntranceCount {
  int roundover = 0, roundstart = 0, coldstart = 0, warmstart = 0, replay = 0, bonusgameover = 0;

  Fields(roundover, roundstart, coldstart, warmstart, replay, bonusgameover)
};

}  // namespace game
