#pragma once
#include <any>
#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "base/Answer.h"
#include "base/Clock.h"

namespace game {

// What travels on the buses: "BlocksFallStart" with the blocks that fall, or, as a Command, "BlocksFallEnd".
struct Message {
  using Reply = std::function<void(bool isYes)>;

  std::string name;
  std::any payload;
  std::shared_ptr<Reply> reply;           // of a request, until somebody takes it
  int64_t said = engine::Clock::Frame();  // in this frame

  // Null when it carries nothing of that type.
  template <class T>
  const T* Get() const {
    return std::any_cast<T>(&payload);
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
