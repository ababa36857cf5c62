#pragma once
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

namespace game {

// The phone around the game: everything the game asks it or tells it is one call by name, with texts in order
// and a text as the answer ("" when there is nothing to say). A call that the phone doesn't know fails.
class Host {
 public:
  virtual ~Host() = default;
  virtual std::string Call(std::string_view method, std::span<const std::string> arguments) = 0;

  // The host that answers; a LocalHost with empty settings until another one is chosen.
  static Host& Current();
  static void Use(Host* host);
};

class HostError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

}  // namespace game
