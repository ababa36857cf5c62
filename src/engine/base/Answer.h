#pragma once
#include <functional>
#include <memory>

namespace engine {

// The round waits for the screen without a time-out, so every request must be answered exactly once. Whoever
// handles a request holds its Answer and gives copies to each tween and effect that belongs to it. When the
// last copy goes, the answer is sent: nobody counts, nobody forgets, nobody sends two.
class Answer {
 public:
  Answer() = default;
  explicit Answer(std::function<void()> send) : _sent(std::make_shared<Sending>(std::move(send))) {}

  // Lets go of this copy before its time.
  void Done() { _sent.reset(); }
  explicit operator bool() const { return _sent != nullptr; }

 private:
  struct Sending {
    std::function<void()> send;
    explicit Sending(std::function<void()> send) : send(std::move(send)) {}
    Sending(const Sending&) = delete;
    ~Sending() {
      if (send) send();
    }
  };
  std::shared_ptr<Sending> _sent;
};

}  // namespace engine
