#pragma once
#include "canvas/Image.h"
#include "canvas/Label.h"
#include "services/dialogs/DialogSetups.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// In the middle of a round: this week's best, or a greater one, has just been beaten.
class BestScoreEffect : public NamedDialog, public dialogs::BestScoreEffect {
 public:
  engine::Ref<engine::Label> text;
  engine::Ref<engine::Image> crown;
  Fields(dialog, text, crown)

  void ShowAnimation(BestScoreType type, std::function<void()> closed) override;

 private:
  std::function<void()> _closeCb;
};

}  // namespace game
