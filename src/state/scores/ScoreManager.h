#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "app/Singleton.h"
#include "base/Task.h"
#include "state/scores/BestScoreRequests.h"
#include "state/scores/ScoreModel.h"

namespace game {

// The score of the running round: what a cleared cell is worth, which best the player is chasing and which
// one the round has beaten. The screen hears of it as a table of texts on channels of its own
// ("UpdateScoreUiStart", "ResetScoreUi", "BestScoreToastShowStart", "BestScoreEffectShowStart").
class ScoreManager : public Singleton<ScoreManager> {
 public:
  static constexpr int BEST_SCORE_EFFECT_DELAY_TIME = 1000;  // milliseconds

  void InitDataAndLogEvent();
  void InitScore(bool isContinueGame);
  // The goal of a new round, when it is time to show that.
  std::optional<ShowBestScoreGoal> SelectBestScoreType();
  void SaveTargetBestScore();  // into the round's statistics, which a new round begins anew

  int GetCurScore() const;
  void AddScore(int score);
  void SetScore(int score);
  void UpdateScore(bool showEff);

  int GetUnitBlockScore() const { return _unitBlockScore; }
  void InitUnitBlockScoreInJourney() { _unitBlockScore = 1; }
  void UpdateUnitScoreInJourney(int curScore);

  bool UpdateBestScoreStatus();  // true when the score has just passed a best
  engine::Task<> ShowBestScoreEffect();
  void BeatBestScore();  // the round is over
  void RecoverAllTimeBestScore(int score) { _scoreModel.RecoverAllTimeBest(score); }

  std::vector<ScoreModel::Goal> GetBestScoreList() const { return _scoreModel.GetBestScoreList(); }
  int GetBestScoreByType(BestScoreType period) const { return _scoreModel.GetBestScoreByType(period); }
  BestScoreType GetCurAchieveBestScoreType() const;

 private:
  ScoreModel _scoreModel;
  double _scoredAt = 0;
  BestScoreType _curAchieveType = BestScoreType::None;
  BestScoreType _curTargetType = BestScoreType::None;
  int _curTargetBestScore = 0;
  int _unitBlockScore = 1;
  bool _isColdStart = true;

  void RestoreBestScoreInfo();
  void UpdateInGameBestScoreAndType();
  void UpdateUnitBlockScore();
  bool TakeBannerTurn();  // false when it isn't time for one
};

}  // namespace game
