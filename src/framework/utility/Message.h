#pragma once
#include <concepts>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "base/Event.h"
#include "base/Log.h"
#include "messaging/Carried.h"

namespace game::Utility {

// What travels with a named event. Other number types are refused when the game is built, because nobody
// would hear them: an event is known by the exact types of its values.
template <class T>
concept EventValue =
    std::same_as<T, bool> || std::same_as<T, int> || std::same_as<T, float> || !std::is_arithmetic_v<T>;

// Events by name, each with up to four values of fixed types. Whoever listens with other types gets an error;
// an event sent with other types reaches nobody and stands in the log.
class Message {
 public:
  template <EventValue... T>
  void AddListener(std::string_view key, std::type_identity_t<engine::Action<const T&...>> listener) {
    static_assert(sizeof...(T) <= 4);
    if (key.empty() || !listener) return;
    auto entry = _actions.find(key);
    if (entry == _actions.end()) entry = _actions.emplace(key, std::make_shared<ListenersOf<T...>>()).first;
    Cast<T...>(entry->second).event.Add(std::move(listener));
  }

  template <EventValue... T>
  void RemoveListener(std::string_view key, std::type_identity_t<engine::Action<const T&...>> listener) {
    auto entry = _actions.find(key);
    if (entry == _actions.end()) return;
    auto& event = Cast<T...>(entry->second).event;
    event.Remove(listener);
    if (event.IsEmpty()) _actions.erase(entry);
  }

  template <class... T>
  void Invoke(std::string_view key, const T&... values) const {
    static_assert((EventValue<OVF::Carried<T>> && ...), "cast it to int or float");
    auto entry = _actions.find(key);
    if (entry == _actions.end()) return;
    if (auto listeners = std::dynamic_pointer_cast<ListenersOf<OVF::Carried<T>...>>(entry->second))
      return listeners->event(values...);
    engine::Log::Error("\"{}\" carries something else than its listeners expect", key);
  }

  void Clear() { _actions.clear(); }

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
  std::map<std::string, std::shared_ptr<Listeners>, std::less<>> _actions;
};

}  // namespace game::Utility
