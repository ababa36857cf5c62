#pragma once
#include "base/Fields.h"
#include "canvas/Label.h"
#include "scene/Component.h"

namespace game {

// Which level the player has reached in this round, and how far it is to the next one.
class LevelProgress : public engine::Component {
 public:
  engine::Ref<engine::Label> textLevel, textProgress;
  engine::Ref<engine::Object> barProgress;  // its parent is as wide as a full bar
  Fields(textLevel, textProgress, barProgress)

  void Created() override { ShowLevel(1); }
  void Reset();                            // a new round begins
  void Show(int score, bool isCountedUp);  // a round that goes on is shown as it stands

 private:
  void ShowLevel(int level);
  void CountTo(int points, int goal, float seconds, std::function<void()> then = nullptr);
  void Write(int points, int goal);

  int _oldLevel = 1;
  int _points = 0;  // what the bar shows now
  int _counting = 0;
};

}  // namespace game
