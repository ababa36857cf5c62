#pragma once
#include "canvas/Label.h"

namespace game {

// Above the board of a level that asks for a score or for rows: how much is still missing. It appears when
// the player has read the goal.
class LevelTarget : public engine::Component {
 public:
  engine::Ref<engine::Label> text;
  Fields(text)

  void Created() override;
  void ShowScore(int missing);
  void ShowRows(int missing);
  void Appear();
};

}  // namespace game
