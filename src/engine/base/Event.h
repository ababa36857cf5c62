#pragma once
#include <algorithm>
#include <memory>
#include <vector>

#include "base/Action.h"

namespace engine {

// Something that several may want to hear of, in the order in which they came. Who joins or leaves while it
// is being told changes the next time only.
template <class... Args>
class Event {
 public:
  void Add(Action<Args...> action) {
    if (!action) return;
    auto changed = Copy();
    changed->push_back(std::move(action));
    _actions = std::move(changed);
  }
  // Somebody who was added twice stays once.
  void Remove(const Action<Args...>& action) {
    auto changed = Copy();
    auto last = std::find(changed->rbegin(), changed->rend(), action);
    if (last == changed->rend()) return;
    changed->erase(std::next(last).base());
    _actions = std::move(changed);
  }
  void Clear() { _actions.reset(); }
  bool IsEmpty() const { return !_actions || _actions->empty(); }

  void operator()(Args... args) const {
    auto now = _actions;
    if (!now) return;
    for (const Action<Args...>& action : *now) action(args...);
  }

 private:
  using List = std::vector<Action<Args...>>;
  std::shared_ptr<List> Copy() const {
    return _actions ? std::make_shared<List>(*_actions) : std::make_shared<List>();
  }
  std::shared_ptr<const List> _actions;
};

}  // namespace engine
