#pragma once
#include <atomic>
#include <memory>
#include <string_view>

#include "base/Action.h"

namespace OVF::Tasks {

using engine::Action;

class IRunnable {
 public:
  virtual ~IRunnable() = default;
  virtual void Run() = 0;
};

// Something to be done, given as a callback or as an object with a Run.
struct Work : Action<> {
  using Action::Action;
  Work(Action<> action) : Action(std::move(action)) {}
  Work(std::shared_ptr<IRunnable> runnable) : Action(std::move(runnable), &IRunnable::Run) {}
};

// One piece of work on its way through a queue. Whoever handed it over may be waiting for it.
class ActionRunner {
 public:
  using Warn = void (*)(std::string_view failure);

  ActionRunner() = default;
  explicit ActionRunner(Work work) : _work(std::move(work)) {}
  static ActionRunner Awaited(Work work);

  // A failure is only a warning: the queue goes on.
  void Run(Warn warn) const;
  void Wait() const;
  void Finish() const;  // lets the waiting thread go on
  bool IsSameTask(const ActionRunner& other) const { return _work == other._work; }

 private:
  Work _work;
  std::shared_ptr<std::atomic_flag> _done;  // only when somebody waits
};

}  // namespace OVF::Tasks
