#pragma once
#include <span>
#include <string>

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
  // Another way to tell it: a light flies here from each cleared row, and the text changes when it lands.
  // Nothing in the game asks for it.
  void SayWhenLanded(const std::string& words, std::span<const engine::Vec2> rows);  // on the screen
};

}  // namespace game
