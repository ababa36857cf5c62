#pragma once
#include "canvas/Image.h"
#include "controls/Button.h"

namespace game {

// One thing of the collection: a badge, or a wallpaper as a card. What isn't won yet is pale, and says so
// when it is tapped; a wallpaper that is opens to be chosen.
class CollectionCard : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Image> picture;
  engine::Ref<engine::Object> chosen, lock;  // of wallpapers only
  Fields(picture, chosen, lock)

  // From the template of a badge or of a wallpaper; null without it.
  static engine::Object* Make(std::string_view from, engine::Object& parent, int item, bool isCollected);
  void Set(int item, bool isCollected);
  bool Operate(std::string_view operation, std::string_view argument) override;  // "look"

 private:
  int _item = 0;
  bool _isCollected = false;
};

}  // namespace game
