#pragma once
#include <coroutine>
#include <utility>

namespace game::Utility {

// A function that waits in the middle of its work. It belongs to whoever can wake it: when nobody can any
// more, it is gone.
class Sleeper {
 public:
  explicit Sleeper(std::coroutine_handle<> who) : _who(who) {}
  Sleeper(const Sleeper&) = delete;
  ~Sleeper() {
    if (_who) _who.destroy();
  }
  void Wake() { Release().resume(); }
  std::coroutine_handle<> Release() { return std::exchange(_who, {}); }

 private:
  std::coroutine_handle<> _who;
};

}  // namespace game::Utility
