#pragma once
#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <string>

#include "base/Worker.h"

namespace adevents {

// A thread that does one thing after the other: by the time at which each is due, and what is due together in
// the order in which it was posted. It begins with the first post. An action that fails costs a line in the
// log. Without threads it looks after each frame, by the frames' time.
class Looper {
 public:
  using Action = std::function<void()>;

  explicit Looper(std::string name = "") : _name(std::move(name)) {}
  ~Looper() { Stop(); }
  Looper(const Looper&) = delete;

  // Whoever may change his mind says who he is, and removes what he has posted.
  void Post(Action action, int64_t delayMillis = 0, const void* poster = nullptr);
  void RemoveMessages(const void* poster);
  // What is due is still done, but nobody waits for more than half a second. Whatever comes later isn't.
  void Stop();

 private:
  using Time = std::chrono::steady_clock::time_point;
  struct Message {
    const void* poster;
    Action action;
  };
  static Time Now();
  void Execute();
  Action Next();
  void WakeInTime();  // with the lock held

  std::mutex _lock;
  std::string _name;
  std::multimap<Time, Message> _messages;
  std::set<Time> _wakeUps;  // that the worker knows of
  std::optional<std::chrono::steady_clock::time_point> _end;
  std::unique_ptr<engine::Worker> _worker;
};

}  // namespace adevents
