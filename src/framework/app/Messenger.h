#pragma once
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "base/Event.h"
#include "messaging/Carried.h"

namespace game {

// What travels on the app bus. Other number types are refused when the game is built, because nobody would
// hear them: an event is known by the exact types of its values.
template <class T>
concept EventValue =
    std::same_as<T, bool> || std::same_as<T, int> || std::same_as<T, float> || !std::is_arithmetic_v<T>;

// The app's own events: by name, to everybody at once, with up to four values.
//
//   Messenger::AddListener<int>("RefreshCoins", {this, &CoinBar::Show});
//   Messenger::Broadcast("RefreshCoins", 20);
//
// All listeners of an event take the same values, and a broadcast with others reaches nobody. A failure in a
// listener ends the broadcast and reaches whoever sent it. Main thread only.
class Messenger {
 public:
  template <EventValue... T>
  static void AddListener(std::string_view name, std::type_identity_t<engine::Action<const T&...>> listener) {
    static_assert(sizeof...(T) <= 4);
    auto entry = _eventTable.find(name);
    if (entry == _eventTable.end())
      entry = _eventTable.emplace(name, std::make_shared<ListenersOf<T...>>()).first;
    Cast<T...>(entry->second).event.Add(std::move(listener));
  }

  template <EventValue... T>
  static void RemoveListener(std::string_view name,
                             std::type_identity_t<engine::Action<const T&...>> listener) {
    auto entry = _eventTable.find(name);
    if (entry == _eventTable.end()) return;
    auto& event = Cast<T...>(entry->second).event;
    event.Remove(listener);
    if (event.IsEmpty()) _eventTable.erase(entry);
  }

  template <class... T>
  static void Broadcast(std::string_view name, const T&... values) {
    static_assert((EventValue<OVF::Carried<T>> && ...), "cast it to int or float");
    auto entry = _eventTable.find(name);
    if (entry == _eventTable.end()) return;
    if (auto listeners = std::dynamic_pointer_cast<ListenersOf<OVF::Carried<T>...>>(entry->second))
      listeners->event(values...);
  }

  static void Reset() { _eventTable.clear(); }

 private:
  struct Listeners {
    virtual ~Listeners() = default;
  };
  template <class... T>
  struct ListenersOf final : Listeners {
    engine::Event<const T&...> event;
  };
  template <class... T>
  static ListenersOf<T...>& Cast(const std::shared_ptr<Listeners>& listeners) {
    if (auto same = std::dynamic_pointer_cast<ListenersOf<T...>>(listeners)) return *same;
    throw std::bad_cast();
  }
  static std::map<std::string, std::shared_ptr<Listeners>, std::less<>> _eventTable;
};

}  // namespace game
