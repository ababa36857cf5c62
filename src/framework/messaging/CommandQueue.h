#pragma once
#include <cstdint>
#include <deque>
#include <memory>
#include <string_view>
#include <vector>

#include "base/Action.h"
#include "base/Task.h"
#include "messaging/Carried.h"
#include "messaging/Channels.h"
#include "messaging/CommandRunner.h"

namespace OVF {

// The bus back, from the screen to those who decide. Commands gather here until the game's loop asks for
// them:
//
//   while (playing) co_await commands.Dispatch();
//
// which runs one frame's commands in the order in which they were added, and then the timers that have fallen
// due on the queue's own clock. Main thread only.
class CommandQueue {
 public:
  CommandQueue() = default;

  // Lower priorities are called first, equal ones in the order of registration.
  template <class... T>
  void Register(std::string_view command, std::type_identity_t<engine::Action<const T&...>> handler,
                int priority = 0) {
    GetSubscriptionBase<T...>(command)->Subscribe(std::move(handler), priority);
  }
  template <class... T>
  void Unregister(std::string_view command, std::type_identity_t<engine::Action<const T&...>> handler) {
    GetSubscriptionBase<T...>(command)->Remove(handler);
  }
  void Add(std::string_view command) {
    _commands.push_back(CommandRunnerOf<>::Get(command, GetSubscriptionBase<>(command)));
  }
  template <class T>
  void Add(std::string_view command, T value) {
    using Value = Carried<T>;
    _commands.push_back(
        CommandRunnerOf<Value>::Get(command, GetSubscriptionBase<Value>(command), std::move(value)));
  }

  engine::Task<> Dispatch();
  void DispatchNow();  // the same at once, for a loop that waits for its frames itself
  // The oldest command, taken out without running it; empty when there is none.
  std::unique_ptr<CommandRunner> NextCommand();

  void AddTimer(engine::Action<> action, double timeout);
  void DeleteTimer(const engine::Action<>& action);
  void ClearTimers() { _timers.clear(); }
  void Clear();  // drops the waiting commands and timers; the clock starts again
  void Reset();  // forgets who is registered as well

  static engine::Task<> WaitForSeconds(double seconds);  // of real time
  static engine::Task<int> WaitForFrames(int count);

  double TimeScale = 1;             // below 0 the clock goes by fixed steps, and no frame is waited for
  double FrameInterval = 1.0 / 60;  // such a step
  int64_t FrameCount() const { return _frameCount; }
  double DeltaTime() const { return _deltaTime; }
  double CurrentTime() const { return _currentTime; }

  template <class... T>
  std::shared_ptr<SubjectOf<const T&...>> GetSubscriptionBase(std::string_view command) {
    return _channels.Get<SubjectOf<const T&...>>(command);
  }

 private:
  struct Timer {
    double due;
    engine::Action<> action;
    uint64_t number;
  };
  void UpdateClock();
  void RunCommands();
  void FireTimers();

  Channels _channels{"CommandQueue", "command"};
  std::deque<std::unique_ptr<CommandRunner>> _commands;
  std::vector<Timer> _timers;
  uint64_t _lastTimer = 0;
  int64_t _frameCount = 0;
  double _currentTime = 0;
  double _deltaTime = 0;
};

}  // namespace OVF
