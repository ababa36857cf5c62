#pragma once
#include <fmt/format.h>

#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <string>
#include <string_view>

#include "messaging/Subject.h"

namespace OVF {

// The channels of one bus by name. The first use of a name decides what its channel carries.
class Channels {
 public:
  // Both stand in the complaint about a channel that is used with two types.
  Channels(std::string_view bus, std::string_view item) : _bus(bus), _item(item) {}

  template <class S>
  std::shared_ptr<S> Get(std::string_view name) {
    std::lock_guard guard(_lock);
    auto found = _channels.find(name);
    if (found == _channels.end()) found = _channels.emplace(name, std::make_shared<S>()).first;
    if (auto subject = std::dynamic_pointer_cast<S>(found->second)) return subject;
    throw std::logic_error(fmt::format("{}({}): more than 1 {} type defined", _bus, name, _item));
  }
  void Clear() {
    std::lock_guard guard(_lock);
    _channels.clear();
  }

 private:
  std::string_view _bus, _item;
  std::mutex _lock;
  std::map<std::string, std::shared_ptr<SubjectBase>, std::less<>> _channels;
};

}  // namespace OVF
