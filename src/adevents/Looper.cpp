#include "adevents/Looper.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"
#include "base/Failure.h"

namespace adevents {

using engine::Worker;

Looper::Time Looper::Now() {
  if (Worker::HasThreads()) return std::chrono::steady_clock::now();
  std::chrono::duration<double> frames(engine::Clock::Unscaled());
  return Time(std::chrono::round<Time::duration>(frames));
}

void Looper::Post(Action action, int64_t delayMillis, const void* poster) {
  std::chrono::milliseconds delay(std::max<int64_t>(0, delayMillis));
  std::lock_guard guard(_lock);
  if (_end) return;
  if (!_worker) _worker = std::make_unique<Worker>(_name);
  _messages.emplace(Now() + delay, Message{poster, std::move(action)});
  WakeInTime();
}

void Looper::RemoveMessages(const void* poster) {
  std::lock_guard guard(_lock);
  if (poster) std::erase_if(_messages, [&](auto& message) { return message.second.poster == poster; });
}

void Looper::Stop() {
  std::unique_ptr<Worker> worker;
  {
    std::lock_guard guard(_lock);
    _end = std::chrono::steady_clock::now() + std::chrono::milliseconds(500);
    worker.swap(_worker);
  }
}

void Looper::Execute() {
  while (Action action = Next()) engine::Guarded(action);
}

Looper::Action Looper::Next() {
  std::lock_guard guard(_lock);
  if (_end && std::chrono::steady_clock::now() > *_end) return {};
  if (_messages.empty() || _messages.begin()->first > Now()) return {};
  return std::move(_messages.extract(_messages.begin()).mapped().action);
}

// One call for the next message is enough, however many there are.
void Looper::WakeInTime() {
  if (_messages.empty() || !_worker) return;
  Time due = Worker::HasThreads() ? _messages.begin()->first : Time();  // or after the next frame
  if (!_wakeUps.empty() && *_wakeUps.begin() <= due) return;
  _wakeUps.insert(due);
  auto wait = Worker::HasThreads() ? std::chrono::ceil<std::chrono::milliseconds>(due - Now())
                                   : std::chrono::milliseconds(0);
  _worker->DoLater(wait, [this, due] {
    Execute();
    std::lock_guard guard(_lock);
    _wakeUps.erase(due);
    WakeInTime();
  });
}

}  // namespace adevents
