#include "app/TaskQueue.h"

#include <utility>

#include "base/Log.h"

namespace game {

TaskQueue::~TaskQueue() {
  if (!_thread.joinable()) return;
  _thread.request_stop();
  _thread.join();
}

void TaskQueue::AddTaskAndRunning(TaskData task) {
  if (!task.Tasks) return;
  std::lock_guard guard(_lock);
  (_current ? _next : _current) = std::move(task);
  if (!_thread.joinable()) _thread = std::jthread([this](std::stop_token stop) { Work(stop); });
  _wake.notify_one();
}

bool TaskQueue::IsTasking() const {
  std::lock_guard guard(_lock);
  return _current.has_value();
}

void TaskQueue::Work(std::stop_token stop) {
  std::unique_lock guard(_lock);
  // When asked to stop it still does what is there.
  while (_wake.wait(guard, stop, [&] { return _current.has_value(); })) {
    guard.unlock();
    Run(*_current);
    guard.lock();
    _current = std::exchange(_next, {});
  }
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
