#pragma once
#include "canvas/Image.h"
#include "controls/Button.h"

namespace game {

// The wallpaper at the end of a journey's map, as a card: in colour when the player has it, else pale. The
// one that lies behind his board has a golden frame.
class ThemeItem : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Image> picture;
  engine::Ref<engine::Object> frame, chosen, lock;
  Fields(picture, frame, chosen, lock)

  void Set(int theme, bool isCollected);
  void BecomeCollected();                                                        // so that the player sees it
  bool Operate(std::string_view operation, std::string_view argument) override;  // "gift"

 private:
  int _theme = 0;
  bool _isCollected = false;
};

}  // namespace game
