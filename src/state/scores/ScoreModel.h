#pragma once
#include <array>
#include <string_view>
#include <utility>
#include <vector>

#include "state/scores/ScoreInfo.h"

namespace game {

std::string_view NameOf(BestScoreType period);

// The player's bests of the day, week, month, year and of all time. When a period is over its best begins
// anew, so that there is always something within reach to beat.
class ScoreModel {
 public:
  using Goal = std::pair<BestScoreType, int>;  // a period and its best score; None and 0 when there is none

  std::array<bool, 5> IsBeetBestScoreList{};  // which bests the last finished round has beaten

  ScoreModel() { InitData(); }
  void InitData();
  void ResetAndLogEvent();  // the periods that are over
  void BeatBestScore(int score);
  void RecoverAllTimeBest(int score);

  int GetBestScoreByType(BestScoreType period) const;
  std::vector<Goal> GetBestScoreList() const;
  bool IsCurScoreAllTimeBest(int score) const;
  // What to chase: at a round's start something that the last round has nearly reached, then the next best
  // above the score.
  Goal GetGameStartBestScoreAndType() const;
  Goal GetInGameBestScoreAndType(int score) const;
  // The longest period whose best this score beats for the first time in the round.
  BestScoreType GetBeatBestScoreType(int score);

 private:
  std::array<ScoreInfo, 5> _scoreInfoList;
  int _lastRoundScore = 0;

  static bool IsOver(const ScoreInfo& info);
  void Restart(ScoreInfo& info, int score);
  bool Beat(ScoreInfo& info, int score);
  void Report(const ScoreInfo& info, int score) const;
  void KeepLastRoundScore(int score);
  void Save() const;
};

}  // namespace game
