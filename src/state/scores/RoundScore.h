#pragma once
#include <optional>

#include "app/Singleton.h"
#include "base/Task.h"
#include "state/records/RoundStatus.h"
#include "state/scores/ScoreModel.h"
#include "state/scores/ScoreRequests.h"

namespace game {

// The score of the running round: what a cleared cell is worth, which best the player is chasing and which
// one the round has beaten. What the screen hears of it stands in ScoreRequests.h.
class RoundScore : public Singleton<RoundScore> {
 public:
  static constexpr int BEST_SCORE_EFFECT_DELAY_TIME = 1000;  // milliseconds

  RoundScore();  // of the round that the player plays
  explicit RoundScore(RoundStatus& round) : _round(round) {}

  void EndOldPeriods();  // yesterday's best isn't today's
  void InitScore(bool isContinueGame);
  // The goal of a new round, when it is time to show that.
  std::optional<ShowBestScoreGoal> TakeGoalToShow();
  void SaveTargetBestScore();  // into the round's statistics, which a new round begins anew

  void AddScore(int score);
  void UpdateScore(bool showEff);

  int GetUnitBlockScore() const { return _unitBlockScore; }
  void InitUnitBlockScoreInJourney() { _unitBlockScore = 1; }
  void UpdateUnitScoreInJourney(int curScore);

  bool UpdateBestScoreStatus();  // true when the score has just passed a best
  engine::Task<> ShowBestScoreEffect();
  void BeatBestScore();  // the round is over
  void RecoverAllTimeBestScore(int score) { _scoreModel.RecoverAllTimeBest(score); }

  const ScoreModel& Bests() const { return _scoreModel; }
  BestScoreType GetCurAchieveBestScoreType() const;
  bool IsAllTimeBest() const;  // the round has beaten the player's best of all

 private:
  RoundStatus& _round;
  ScoreModel _scoreModel;
  double _scoredAt = 0;
  BestScoreType _curAchieveType = BestScoreType::None;
  BestScoreType _curTargetType = BestScoreType::None;
  int _curTargetBestScore = 0;
  int _unitBlockScore = 1;
  bool _isColdStart = true;

  ScoreModel::Goal GoalOfNewRound() const;
  void RestoreBestScoreInfo();
  void UpdateInGameBestScoreAndType();
  void UpdateUnitBlockScore();
  bool TakeBannerTurn();  // false when it isn't time for one
};

}  // namespace game
