#pragma once
#include <functional>
#include <set>
#include <string>
#include <string_view>

#include "canvas/Label.h"
#include "controls/Button.h"

namespace game {

// A pretended ad that fills the screen: what it is, how long it lasts, and what the player can do with it.
class AdCard : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Label> title, unit, place, left;
  engine::Ref<engine::Object> earn;  // the button of a video
  Fields(title, unit, place, left, earn)

  // None in a game without screens.
  static engine::Ref<AdCard> Open(std::string_view unit, std::string_view place, bool isVideo);
  void ShowLeft(double seconds);
  // Whether the player has pressed that button since the last question: "earn", "click" or "close".
  bool Takes(std::string_view operation) { return _pressed.erase(std::string(operation)) > 0; }
  bool Operate(std::string_view operation, std::string_view argument) override;

  // The small one below the board. It is one object, which goes when it is destroyed.
  static engine::Ref<engine::Object> OpenBanner(std::string_view unit, std::function<void()> clicked);

 private:
  std::set<std::string> _pressed;
};

}  // namespace game
