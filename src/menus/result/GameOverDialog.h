#pragma once
#include "board/round/RoundResult.h"
#include "canvas/Image.h"
#include "canvas/Label.h"
#include "motion/Skeleton.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// The end of a round: Kip, the score that counts up, the best so far, and the way into the next round. Who
// has beaten a best is crowned for it. It only shows: the round has been counted already.
class GameOverDialog : public NamedDialog {
 public:
  engine::Ref<engine::Label> score, bestScore;
  engine::Ref<engine::Object> group, groupNewBest;  // what is shown after a plain round, and after a best one
  engine::Ref<engine::Label> bestScoreTitle;
  engine::Ref<engine::Image> crown;
  engine::Ref<engine::Object> xing_3, xing_5;  // sparks of a new best, more for a high score
  engine::Ref<engine::Skeleton> man;
  engine::Ref<engine::Object> btnAgain;
  engine::Ref<engine::Object> shortcuts;  // to other games
  Fields(score, bestScore, group, groupNewBest, bestScoreTitle, crown, xing_3, xing_5, man, btnAgain,
         shortcuts)

  void Created() override;
  void Shown() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "again", "hurry"

 private:
  void ShowBestScore();
  engine::Task<> ShowResult();
  void ShowCrown();
  void CountScore();
  void ShowScore(int value);
  void EndCount();
  void ShowButtons();
  engine::Task<> ShowWays();
  engine::Task<> BringMusicBack();
  void PlayAgain();
  void ShowMan();
  void ShowManAfter(std::string_view animation);

  RoundResult _result;
  int _counting = 0;
  bool _hasSeenBest = false, _isLeaving = false;
};

}  // namespace game
