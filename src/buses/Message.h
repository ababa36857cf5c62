#pragma once
#include <any>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "base/Answer.h"

namespace game {

// What travels on the buses: "BlocksFallStart" with the blocks that fall, or, as a Command, "BlocksFallEnd".
struct Message {
  using Reply = std::function<void(bool isYes)>;
  using Arguments = std::map<std::string, std::any, std::less<>>;

  std::string name;
  std::any payload;
  Arguments arguments;
  std::shared_ptr<Reply> reply;  // of a request, until somebody takes it

  // Null when it carries nothing of that type.
  template <class T>
  const T* Get() const {
    return std::any_cast<T>(&payload);
  }
  template <class T>
  T Argument(std::string_view key, T otherwise = {}) const {
    auto found = arguments.find(key);
    const T* value = found == arguments.end() ? nullptr : std::any_cast<T>(&found->second);
    return value ? *value : otherwise;
  }

  // For the first who asks; the others get an answer that nobody hears.
  engine::Answer TakeAnswer(std::shared_ptr<const bool> isYes = nullptr) const {
    if (!reply || !*reply) return {};
    return engine::Answer(
        [send = std::exchange(*reply, nullptr), isYes = std::move(isYes)] { send(isYes && *isYes); });
  }
};
using Command = Message;

}  // namespace game
