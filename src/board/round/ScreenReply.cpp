/*
 * Posts an effect and waits until Come is called.
 */
#include "board/round/ScreenReply.h"

#include "buses/MessageQueue.h"

namespace game {

engine::Task<> ScreenReply::To(std::string_view effect, std::any payload, Message::Arguments arguments) {
  // Must stand before Post: an answer that comes during Post would otherwise be wiped out.
  Expect();
  MessageQueue::Post<EffectMessage>(effect, std::move(payload), std::move(arguments));
  co_await Arrival();
}

}  // namespace game
