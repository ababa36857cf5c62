#pragma once
#include <functional>

#include "services/dialogs/NamedDialog.h"

namespace game {

// A strip across a board that is nearly full: for a video all long blocks break. It goes by itself after some
// slides. No configuration shows it.
class DangerStrip : public NamedDialog {
 public:
  engine::Ref<engine::Object> warning;  // pulses
  Fields(content, isNeedShowAnim, animType, warning)

  static constexpr bool staysWhenOpenedAgain = true;
  using Rescue = std::function<void(bool isRewarded)>;
  void Opened(Rescue rescue);
  bool Operate(std::string_view operation,
               std::string_view argument) override;  // "ad", "close", "check_remove"

 private:
  void Take();
  int SlidesSince() const;

  Rescue _rescue;
  int _openedAt = 0;  // slides of the round
};

}  // namespace game
