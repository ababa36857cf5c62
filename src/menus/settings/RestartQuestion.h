#pragma once
#include "canvas/Image.h"
#include "canvas/Label.h"

namespace game {

// A round worth keeping isn't given up by one touch: the button turns coral and asks, and a second touch soon
// after means yes.
class RestartQuestion : public engine::Component {
 public:
  engine::Ref<engine::Object> bubble;  // says it beside a button without words
  engine::Ref<engine::Label> label;    // of one that has some
  engine::Ref<engine::Image> icon;
  Fields(bubble, label, icon)

  bool Touched();  // true: the round may go
  bool IsAsking() const { return _isAsking; }
  void Hidden() override { Show(false); }

 private:
  void Show(bool isAsking);
  engine::Task<> Ask();

  bool _isAsking = false;
  double _askedAt = 0;
  engine::Color _iconColor;
};

}  // namespace game
