#pragma once
#include <memory>
#include <string_view>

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
  // Records of the same kind may come from several topics.
  Cached(T (*read)(std::string_view), std::string_view topic) : _readTopic(read), _topic(topic) {}
  Cached(const Cached&) = delete;

  const std::shared_ptr<T>& operator()() const {
    if (!_record) _record = std::make_shared<T>(Read());
    return _record;
  }
  void Refresh() { _record = std::make_shared<T>(Read()); }
  void Drop() { _record.reset(); }
  // Null until somebody has asked for it.
  const T* Peek() const { return _record.get(); }

 private:
  T (*_read)() = nullptr;
  T (*_readTopic)(std::string_view) = nullptr;
  std::string_view _topic;
  mutable std::shared_ptr<T> _record;

  T Read() const { return _read ? _read() : _readTopic(_topic); }
};

// A cache lists its records like any other fields, so all of them can be printed.
template <class T>
void ToJson(const Cached<T>& record, engine::Json& into) {
  engine::ToJson(*record(), into);
}

}  // namespace game
