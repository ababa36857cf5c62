#pragma once

namespace game {

// What the player has reached: scores, best scores, rounds, and the last rounds' average.
class PlayerScores {
 public:
  // --- the current round ---
  static int CurScore();
  static void SetCurScore(int score);

  // --- bests ---
  static int BestScore();
  static void RaiseBestScore(int score);
  static int CurBestScore();  // the best that a running round may already have raised
  static void RaiseCurBestScore(int score);
  static void ResetCurBestScore();
  static bool IsNewBest();  // this round has passed the best
  static void MarkNewBest();
  static void ClearNewBest();
  // Rounds in a row with a new best, and without one.
  static void UpdateBestScoreStreak(bool isBroken);
  static int ContinuousBreakBestScoreRound();
  static int ContinuousUnBreakBestScoreRound();

  // --- a whole life of playing ---
  static int TotalScore();
  static void AddTotalScore();
  static int TotalRound();
  static void AddTotalRound();
  static int TotalRemoveLine();
  static void AddTotalRemoveLine(int rows);
  static int NewBestRound();
  static void AddNewBestRound();
  static float PlayedSeconds();  // seconds in all finished rounds
  static void AddPlayedSeconds(float seconds);

  static void AddHistoryScore();
  static double HistoryScoreAverage();
  static int HistoryScoreCount();

 protected:
  static void LoadScores();
  static void LoadHistory();
};

}  // namespace game
