#pragma once
#include "base/Clock.h"

namespace game {

// An answer of the screen that somebody in the round waits for:
//
//   _iceEffEnd.Expect();
//   MessageQueue::Post<EffectMessage>(EffectMessage::IceEffStart, cells);
//   co_await _iceEffEnd.Arrival();
class ScreenReply {
 public:
  void Expect() { _hasCome = false; }
  void Come() { _hasCome = true; }
  engine::ConditionWait Arrival() {
    return engine::Until([this] { return _hasCome; });
  }

 private:
  bool _hasCome = false;
};

}  // namespace game
