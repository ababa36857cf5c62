#pragma once
#include <string>

namespace game {

// Which special blocks the game's configuration allows, and when the next one comes.
struct SpecialSettings {
  bool hasRainbow = false, hasBronze = false, hasGold = false, hasIce = false, hasStones = false;
  // In the classic way: by luck between the first two numbers of blocks, then once in each stretch of the
  // third.
  std::string bronzeRhythm = "50,100,50", goldRhythm = "100,150,200";
  bool goldAsksForVideo = false;  // before it clears anything

  int stoneFromScore = 6;
  int rowsBetweenStones = 5;
  int mostStones = 2;
  int stoneWorth = 4;  // how many times its usual worth a cleared stone brings
};

}  // namespace game
