#pragma once
#include <string_view>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "controls/Button.h"
#include "controls/Slider.h"
#include "minigames/round/MiniGameRound.h"
#include "motion/Animator.h"
#include "screen/decor/Mascot.h"

namespace game {

// A round of glass blocks, as the player follows it: how much time is left, how many rows are cleared,
// whether the stack comes too high, and how it ends.
class GlassStory : public MiniGameRound, public engine::Operator {
 public:
  engine::Ref<engine::Slider> bar;
  engine::Ref<engine::Image> fill;
  engine::Ref<engine::Label> seconds, rows;
  engine::Ref<engine::Animator> danger, rowsMove;
  engine::Ref<Mascot> mascot;
  Fields(bar, fill, seconds, rows, danger, rowsMove, mascot)

  void Started() override;
  void Destroyed() override;
  void Resumed() override;
  void Leave() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "leave"

 protected:
  void Begin() override;

 private:
  void ShowTime(double left, double all);
  void ShowRows();
  void ShowDanger();
  void End(bool isWon);

  int _left = 0;
  bool _isInDanger = false, _isOver = false;
};

}  // namespace game
