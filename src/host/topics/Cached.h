#pragma once
#include <memory>

namespace game {

// A record of the remote configuration, read when somebody first asks and kept from then on:
//
//   VantorConfig::Instance().IceBlockStrategyConfig()->step_gap
//
// Whoever holds the pointer keeps the record as it was when a newer one is read.
template <class T>
class Cached {
 public:
  explicit Cached(T (*read)()) : _read(read) {}
  Cached(const Cached&) = delete;

  const std::shared_ptr<T>& operator()() {
    if (!_record) Refresh();
    return _record;
  }
  void Refresh() { _record = std::make_shared<T>(_read()); }
  void Drop() { _record.reset(); }
  // Null until somebody has asked for it.
  const T* Peek() const { return _record.get(); }

 private:
  T (*_read)();
  std::shared_ptr<T> _record;
};

}  // namespace game
