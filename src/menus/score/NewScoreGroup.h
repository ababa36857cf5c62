#pragma once
#include <vector>

#include "base/Answer.h"
#include "canvas/Label.h"
#include "menus/score/BestScoreTitle.h"
#include "menus/score/LevelProgress.h"
#include "state/scores/ScoreRequests.h"

namespace game {

// What stands above the board: the score, which counts up with every cleared row, and the best score that the
// player is after. It knows only what the round tells it.
class NewScoreGroup : public engine::Component {
 public:
  engine::Ref<engine::Label> textNormal, textBest;
  engine::Ref<BestScoreTitle> bestScoreTitle;
  engine::Ref<LevelProgress> level;
  Fields(textNormal, textBest, bestScoreTitle, level)

  void Shown() override;
  void Hidden() override;
  // Who has just passed the best of all time feels and hears it, and Kip is proud.
  static void PraiseNewBest(engine::Object& strip, const ShowScore& scored);

 private:
  void Reset(const BestGoal& goal);
  void Update(const ShowScore& show);
  void CountUp(const ShowScore& scored);
  // The round waits until the player has seen what there is to beat, or that it is beaten.
  void ShowGoal(const BestGoal& goal, engine::Answer answer);
  void ShowBeaten(BestScoreType beaten, const BestGoal& next, engine::Answer answer);

  void ShowAtOnce(int score, const BestGoal& goal);
  void CountTo(engine::Label& label, int score, int& running);
  void StopScoreAnim();

  std::vector<OVF::SubscriptionHandle> _subscriptions;
  bool _hasBest = false;                  // there is one from an earlier round
  int _scoreCounts = 0, _bestCounts = 0;  // running tweens
};

}  // namespace game
