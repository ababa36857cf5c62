#include "app/TaskQueue.h"

#include <utility>

#include "base/Log.h"

namespace game {

void TaskQueue::AddTaskAndRunning(TaskData task) {
  if (!task.Tasks) return;
  std::lock_guard guard(_lock);
  bool isBusy = _current.has_value();
  (isBusy ? _next : _current) = std::move(task);
  if (!isBusy) _worker.Do([this] { Work(); });
}

bool TaskQueue::IsTasking() const {
  std::lock_guard guard(_lock);
  return _current.has_value();
}

void TaskQueue::Work() {
  Run(*_current);  // nobody else touches it while there is one
  std::lock_guard guard(_lock);
  _current = std::exchange(_next, {});
  if (_current) _worker.Do([this] { Work(); });
}

void TaskQueue::Run(const TaskData& task) {
  try {
    task.Tasks();
    if (task.CallBack) task.CallBack("");
  } catch (const std::exception& e) {
    engine::Log::Error("Task {} failed: {}", task.Name, e.what());
  }
}

}  // namespace game
