#pragma once
#include "utility/Message.h"

namespace game {

// The app's own events: by name, to everybody at once, in the order in which they began to listen.
//
//   Messenger::AddListener<int>("RefreshCoins", {this, &CoinBar::Show});
//   Messenger::Broadcast("RefreshCoins", 20);
//
// All listeners of an event take the same values; a broadcast with others reaches nobody and stands in the
// log. A failure in a listener ends the broadcast and reaches whoever sent it. Main thread only. The game
// itself says what it has to say by types: buses/Announce.h.
class Messenger {
 public:
  template <class... T>
  static void AddListener(std::string_view name, std::type_identity_t<engine::Action<const T&...>> listener) {
    _eventTable.AddListener<T...>(name, std::move(listener));
  }
  template <class... T>
  static void RemoveListener(std::string_view name,
                             std::type_identity_t<engine::Action<const T&...>> listener) {
    _eventTable.RemoveListener<T...>(name, std::move(listener));
  }
  template <class... T>
  static void Broadcast(std::string_view name, const T&... values) {
    _eventTable.Invoke(name, values...);
  }
  static void Reset() { _eventTable.Clear(); }

 private:
  static Utility::Message _eventTable;
};

}  // namespace game
