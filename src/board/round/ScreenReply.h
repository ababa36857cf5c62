#pragma once
#include <any>
#include <string_view>

#include "base/Clock.h"
#include "base/Task.h"
#include "buses/Message.h"

namespace game {

// The screen's answer to an effect that somebody in the round waits for:
//
//   co_await _iceEffEnd.To(EffectMessage::IceEffStart, cells);
class ScreenReply {
 public:
  engine::Task<> To(std::string_view effect, std::any payload = {}, Message::Arguments arguments = {});
  void Come() { _hasCome = true; }

  // The same in two steps, for those who have something to do meanwhile.
  void Expect() { _hasCome = false; }
  engine::ConditionWait Arrival() {
    return engine::Until([this] { return _hasCome; });
  }

 private:
  bool _hasCome = false;
};

}  // namespace game
