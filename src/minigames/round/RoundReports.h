#pragma once
#include "board/content/MiniGameData.h"
#include "state/neighbours/MiniGames.h"

namespace game {

// What is told about a round of a mini game.
struct RoundReports {
  static void Began(MiniGameType game);
  static void HintShown(MiniGameType game, const MiniGameSkillDescriptionData& hint);
  static void Ended(MiniGameType game, bool isWon, int secondsPlayed, int secondsHere);
  static void Played(int secondsHere);  // also by whoever leaves before the end
  static void GiftWon(MiniGameType game, int gift);
};

}  // namespace game
