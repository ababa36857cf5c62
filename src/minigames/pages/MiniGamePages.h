#pragma once

namespace game {

// Adds the pages around the mini games. Their rounds open them by name:
//
//   "MiniGameIntroDialogLaser"   before the first one of that game
//   "MiniGameSkillDescription"   when LeverRound::Hint has something to say
//   "MiniGameScoreDialog"        told "won 12" or "lost 12", with the seconds that were left
class MiniGamePages {
 public:
  static void Open();
};

}  // namespace game
