#pragma once
#include <algorithm>
#include <vector>

#include "base/Action.h"
#include "base/Failure.h"

namespace game::Utility {

// Callbacks that may be removed while they are being called; those added then are still called in this round.
template <class T>
class DelegateList {
 public:
  int Count() const { return static_cast<int>(_callbacks.size()); }
  void Add(engine::Action<T> callback) {
    if (callback) _callbacks.push_back(std::move(callback));
  }
  void Remove(const engine::Action<T>& callback) {
    auto found = callback ? std::ranges::find(_callbacks, callback) : _callbacks.end();
    if (found == _callbacks.end()) return;
    *found = {};
    Tidy();
  }
  void Invoke(T argument) {
    ++_invoking;
    for (size_t i = 0; i < _callbacks.size(); ++i) {
      engine::Guarded([&] { _callbacks[i](argument); });
    }
    --_invoking;
    Tidy();
  }
  void Clear() {
    std::ranges::fill(_callbacks, engine::Action<T>());
    Tidy();
  }

 private:
  // Removed callbacks leave a gap until nobody walks the list any more.
  void Tidy() {
    if (_invoking == 0) std::erase(_callbacks, engine::Action<T>());
  }
  std::vector<engine::Action<T>> _callbacks;
  int _invoking = 0;
};

}  // namespace game::Utility
