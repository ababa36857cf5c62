/*
 * Queues runners under a lock but runs them outside it, so that work may add more work. A drain
 * ends when its list is empty; what other threads added meanwhile then becomes the next list.
 */
#include "tasks/TaskList.h"

#include <algorithm>

#include "base/MainThread.h"

namespace OVF::Tasks {

void TaskList::Add(ActionRunner runner, bool ignoreIfExists) {
  std::lock_guard guard(_lock);
  auto& tasks = _draining && !engine::MainThread::IsCurrent() ? _forNextDrain : _tasks;
  // Only the chosen list is searched: a worker's task is queued for the next drain even if an
  // equal one still waits in this one.
  if (ignoreIfExists && std::ranges::any_of(tasks, [&](auto& task) { return task.IsSameTask(runner); }))
    return;
  tasks.push_back(std::move(runner));
}

void TaskList::Drain(ActionRunner::Warn warn) {
  for (ActionRunner next; TakeNext(next);) next.Run(warn);
}

bool TaskList::TakeNext(ActionRunner& next) {
  next = {};  // before the lock: what it held may queue more work as it goes
  std::lock_guard guard(_lock);
  _draining = !_tasks.empty();
  if (!_draining) {
    _tasks.swap(_forNextDrain);
    return false;
  }
  next = std::move(_tasks.front());
  _tasks.pop_front();
  return true;
}

void TaskList::Clear() {
  std::deque<ActionRunner> dropped;
  {
    std::lock_guard guard(_lock);
    dropped.swap(_tasks);
    std::ranges::move(_forNextDrain, std::back_inserter(dropped));
    _forNextDrain.clear();
  }
  for (ActionRunner& runner : dropped) runner.Finish();
}

}  // namespace OVF::Tasks
