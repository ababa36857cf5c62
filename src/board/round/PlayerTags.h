#pragma once

namespace game {

struct RoundStatus;

// What the remote configuration learns of a finished round, and of the player's habits over the last ones:
// how much, how well, with sound and vibration or without. Players are grouped by these.
class PlayerTags {
 public:
  static void ReportRound(const RoundStatus& status);
  static void NotePlayerGoesOn();  // from the result page, as the next report tells

 private:
  static void ReportUserPlayTag(int removedLines);
  static void ReportUserVibrationOn();
  static void ReportUserMusicOn();
  static void ReportNewBest(int score);
  static void ReportAverageScore(int score);
};

}  // namespace game
