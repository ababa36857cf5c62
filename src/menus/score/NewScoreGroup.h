#pragma once
#include <map>
#include <string>
#include <vector>

#include "base/Answer.h"
#include "canvas/Label.h"
#include "menus/score/BestScoreTitle.h"
#include "menus/score/LevelProgress.h"
#include "messaging/Subscriptions.h"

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

 private:
  using Texts = std::map<std::string, std::string>;
  struct Goal {
    BestScoreType type;
    int score;
  };
  static Goal GoalOf(const Texts& texts, const std::string& type, const std::string& score);

  // A new round begins.
  void ResetScoreUi(const Texts& texts);
  // The player has scored, or goes on with an old round.
  void UpdateScoreUi(const Texts& texts);
  // The round waits until the player has seen what there is to beat, or that it is beaten.
  void ShowBestScoreTarget(const Texts& texts, engine::Answer answer);
  void ShowBestScoreEffect(const Texts& texts, engine::Answer answer);

  void ShowAtOnce(int score, const Goal& goal);
  void CountUp(int score, const Texts& texts);
  void CountTo(engine::Label& label, int score, int& running);
  void StopScoreAnim();

  std::vector<OVF::SubscriptionHandle> _subscriptions;
  bool _hasBest = false;                  // there is one from an earlier round
  int _scoreCounts = 0, _bestCounts = 0;  // running tweens
};

}  // namespace game
