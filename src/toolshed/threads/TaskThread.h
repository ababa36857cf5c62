#pragma once
#include <deque>
#include <mutex>

#include "base/Task.h"
#include "base/Worker.h"
#include "tasks/ActionRunner.h"

namespace OVF::Tasks {

// A worker whose waiting jobs can be counted, found and taken back. Whoever destroys it waits until
// everything is done.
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
  void DoNext();
  mutable std::mutex _lock;
  std::deque<ActionRunner> _queuedActions;
  bool _working = false;
  engine::Worker _worker;
};

// Waits until a worker has done all. The main thread goes on with its queued work meanwhile, for the worker
// may be waiting for just that.
void Finish(engine::Worker& worker);

}  // namespace OVF::Tasks
