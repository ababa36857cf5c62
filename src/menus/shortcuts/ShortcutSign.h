#pragma once
#include <string_view>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "controls/Button.h"
#include "menus/shortcuts/ShortcutPlan.h"
#include "motion/Animator.h"

namespace game {

// A sign that hangs from the bar above the board for ten seconds; a tap leads to the mode that it shows. The
// first one of each kind says what it is.
class ShortcutSign : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Object> dailyItem, timeItem;
  engine::Ref<engine::Image> journeyImage;
  engine::Ref<engine::Label> timeText, bubbleText;
  engine::Ref<engine::Animator> bubbleAnimator;
  Fields(dailyItem, timeItem, journeyImage, timeText, bubbleText, bubbleAnimator)

  void SetData(ShortcutKind kind);
  void EachFrame(double) override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "go"

 private:
  engine::Task<> HangThere();
  engine::Task<> SayWhatItIs();
  std::string_view ReportedKind() const;
  void Go();
  ShortcutKind _kind{};
};

}  // namespace game
