#include "buses/MessageQueue.h"

#include <limits>

#include "base/Log.h"
#include "messaging/Context.h"

namespace game {

namespace {

// Hears every request after all others: what nobody took is answered here, and the round goes on.
void AnswerUnheard(const Message& message) {
  if (!message.reply || !*message.reply) return;
  engine::Log::Error("Nobody hears \"{}\"", message.name);
  message.TakeAnswer();
}

}  // namespace

OVF::Messenger& MessageQueue::Bus() {
  OVF::Context& root = OVF::Context::RootContext();
  if (!root.Get<OVF::Messenger>()) {
    root.Set(std::make_shared<OVF::Messenger>());
    constexpr int last = std::numeric_limits<int>::max();
    for (std::string_view channel : {BlocksMessage::Channel, EffectMessage::Channel, GameMessage::Channel,
                                     GameMessage::BestScoreBoardStart, GameMessage::BestScoreEffectShowStart})
      root.Get<OVF::Messenger>()->Subscribe<Message>(channel, engine::Action<const Message&>(&AnswerUnheard),
                                                     last);
  }
  return *root.Get<OVF::Messenger>();
}

}  // namespace game
