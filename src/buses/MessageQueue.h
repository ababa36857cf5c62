#pragma once
#include "buses/Message.h"
#include "buses/Messages.h"
#include "messaging/Messenger.h"

namespace game {

// From the round to the screen. What is posted arrives later in the frame, in the order of posting.
class MessageQueue {
 public:
  // By name, for those who are no part of the round. What the round and its screen say is typed: see
  // Request.h
  template <class Names>
  static void Post(std::string_view name, std::any payload = {}) {
    Bus().Post(Names::Channel, Message{std::string(name), std::move(payload), nullptr});
  }
  // On a channel of its own.
  static void PostAlone(std::string_view channel) { Bus().Post(channel); }
  template <class T>
  static void PostAlone(std::string_view channel, T value) {
    Bus().Post(channel, std::move(value));
  }

  // The owner hears nothing more when it is destroyed.
  template <class Names>
  static OVF::SubscriptionHandle Subscribe(engine::Action<const Message&> listener,
                                           engine::Object* owner = nullptr) {
    return Bus().Subscribe<Message>(Names::Channel, std::move(listener), 0, owner);
  }
  template <class... T>
  static OVF::SubscriptionHandle SubscribeAlone(std::string_view channel,
                                                std::type_identity_t<engine::Action<const T&...>> listener,
                                                engine::Object* owner = nullptr) {
    return Bus().Subscribe<T...>(channel, std::move(listener), 0, owner);
  }

  static OVF::Messenger& Bus();  // the root context's own
};

}  // namespace game
