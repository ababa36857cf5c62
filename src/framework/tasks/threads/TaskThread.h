#pragma once
#include <deque>
#include <mutex>
#include <thread>

#include "base/Task.h"
#include "tasks/ActionRunner.h"

namespace OVF::Tasks {

// A worker that does what it is given, one thing after the other, and goes home when nothing is left. The
// next piece of work calls another. Whoever destroys it waits until everything is done.
class TaskThread {
 public:
  TaskThread() = default;
  ~TaskThread();

  void AddTask(Work work);
  int Pending() const;  // with the one being done
  // Both look only at the work that hasn't begun.
  bool FindAction(const Work& work) const;
  bool RemoveAction(const Work& work);
  engine::Task<> WaitFor();  // until nothing is pending

 private:
  void DoJobs();
  bool TakeNext(ActionRunner& next);
  mutable std::mutex _lock;
  std::deque<ActionRunner> _queuedActions;
  bool _working = false;
  std::thread _thread;
};

// Waits until a thread is over. The main thread goes on with its queued work meanwhile, for the other one may
// be waiting for just that.
void Join(std::thread& thread, const std::function<bool()>& isOver);

}  // namespace OVF::Tasks
