#pragma once
#include <functional>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"
#include "state/records/BestScoreType.h"

namespace game {

// In the middle of a round: this week's best, or a greater one, has just been beaten.
class BestScoreEffect : public NamedDialog {
 public:
  engine::Ref<engine::Label> text;
  engine::Ref<engine::Image> crown;
  Fields(text, crown)

  void Opened(BestScoreType type, std::function<void()> closed);

 private:
  std::function<void()> _closeCb;
};

}  // namespace game
