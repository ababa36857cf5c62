#pragma once
#include <concepts>
#include <string_view>
#include <utility>

#include "app/Messenger.h"
#include "messaging/MessageSubscriber.h"
#include "scene/Object.h"

namespace game {

// What distant parts of the game may want to know at once is a type that carries its name:
//
//   struct MovesChanged {
//     static constexpr std::string_view event = "RefreshMoveStepEvent";
//     int left = 0;
//   };
//
// Whoever knows it says so, and when Announce returns, all who listen have heard it:
//
//   Announce(MovesChanged{3});
//   On<MovesChanged>(Owner(), [this](const MovesChanged& moves) { ... });
//
// It is no fault when nobody listens. What the round says to its screen, which takes its time, goes by
// Request.h.
template <class T>
concept Announced = std::same_as<decltype(T::event), const std::string_view>;

template <Announced T>
void Announce(const T& event) {
  Messenger::Broadcast(T::event, event);
}

// The owner hears nothing more when it is destroyed, not even what is being announced just then. A handler
// may leave the event out when its name says enough.
template <Announced T, class Handler>
void On(engine::Object& owner, Handler handler) {
  engine::Action<const T&> listener = [alive = engine::Ref(&owner),
                                       handler = std::move(handler)](const T& event) {
    if (!alive) return;
    if constexpr (std::invocable<const Handler&, const T&>) {
      handler(event);
    } else {
      handler();
    }
  };
  Messenger::AddListener<T>(T::event, listener);
  owner.GetOrAdd<OVF::MessageSubscriber>().All().Add(
      [listener] { Messenger::RemoveListener<T>(T::event, listener); });
}

// For what lives as long as the game.
template <Announced T>
void On(std::type_identity_t<engine::Action<const T&>> listener) {
  Messenger::AddListener<T>(T::event, std::move(listener));
}

}  // namespace game
