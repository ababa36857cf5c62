#pragma once
#include <memory>

#include "base/Fields.h"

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

  const std::shared_ptr<T>& operator()() const {
    if (!_record) _record = std::make_shared<T>(_read());
    return _record;
  }
  void Refresh() { _record = std::make_shared<T>(_read()); }
  void Drop() { _record.reset(); }
  // Null until somebody has asked for it.
  const T* Peek() const { return _record.get(); }

 private:
  T (*_read)();
  mutable std::shared_ptr<T> _record;
};

// A cache lists its records like any other fields, so all of them can be printed.
template <class T>
void ToJson(const Cached<T>& record, engine::Json& into) {
  engine::ToJson(*record(), into);
}

}  // namespace game
