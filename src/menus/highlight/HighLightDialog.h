#pragma once
#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// Celebrates the player's best score: a crown comes down, and the score counts up to it. The app's icon leads
// here.
class HighLightDialog : public NamedDialog {
 public:
  engine::Ref<engine::Label> score;
  engine::Ref<engine::Object> crown, fewStars, manyStars, btnContinue;
  Fields(score, crown, fewStars, manyStars, btnContinue)

  void Started() override { Run(Celebrate()); }

 private:
  engine::Task<> Celebrate();
  void Count(int best);
  void ShowEnd(int best);
};

}  // namespace game
