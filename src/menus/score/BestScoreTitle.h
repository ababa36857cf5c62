#pragma once
#include <string_view>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "controls/Button.h"
#include "motion/Animator.h"
#include "state/records/BestScoreType.h"

namespace game {

// The badge above the score: the best score that the player is chasing, with its crown and its name. A tap
// opens the board of all five bests.
class BestScoreTitle : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Image> crown;
  engine::Ref<engine::Label> textBestTitle;
  Fields(crown, textBestTitle)

  void SetTitle(BestScoreType type);     // as it stands; None changes nothing
  void AppearTitle(BestScoreType type);  // the round's first goal
  void ChangeTitle(BestScoreType type);  // the next goal; never back to a shorter period
  void ShowBestScoreDetailsDialog();

  bool Operate(std::string_view operation, std::string_view argument) override;  // "best_scores"

 private:
  void Play(std::string_view clip);
  BestScoreType _curType = BestScoreType::None;
};

}  // namespace game
