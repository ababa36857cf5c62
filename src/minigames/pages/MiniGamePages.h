#pragma once

namespace game {

// Adds the pages around the mini games. Their rounds open them by name:
//
//   DialogController::Open("MiniGameIntroDialogLaser", "", closed)   before the first round
//   DialogController::Open("MiniGameSkillDescription", "", closed)   when LeverRound::Hint has something to
//   say DialogController::Open("MiniGameScoreDialog", "won 12")          with the seconds that were left
class MiniGamePages {
 public:
  static void Open();
};

}  // namespace game
