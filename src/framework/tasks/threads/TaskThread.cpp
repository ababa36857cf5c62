/*
 * Does queued work in order on a thread that starts when work arrives and ends when the queue is
 * empty. AddTask and TakeNext agree through _working, under one lock, whether a worker is still
 * there to take the next piece. Join lets the main thread wait without holding up its own queues.
 */
#include "tasks/threads/TaskThread.h"

#include <algorithm>
#include <chrono>

#include "base/Clock.h"
#include "base/Log.h"
#include "base/MainThread.h"
#include "tasks/MainThreadTask.h"

namespace OVF::Tasks {

void Join(std::thread& thread, const std::function<bool()>& isOver) {
  if (!thread.joinable()) return;
  while (engine::MainThread::IsCurrent() && !isOver()) {
    MainThreadTask::Drain();
    game::MainThreadTask::Drain();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  thread.join();
}

TaskThread::~TaskThread() {
  Join(_thread, [this] { return Pending() == 0; });
}

void TaskThread::AddTask(Work work) {
  std::lock_guard guard(_lock);
  _queuedActions.emplace_back(std::move(work));
  if (_working) return;
  _working = true;
  // TakeNext cleared _working as the old worker's last act under the lock. That worker needs the
  // lock no more, so it can be joined while the lock is held here.
  if (_thread.joinable()) _thread.join();  // it went home
  _thread = std::thread(&TaskThread::DoJobs, this);
}

void TaskThread::DoJobs() {
  for (ActionRunner next; TakeNext(next);) {
    next.Run([](std::string_view failure) { engine::Log::Warning("{}", failure); });
    // Lets go of the work before TakeNext locks again, for what it held may call AddTask as it is
    // destroyed.
    next = {};
  }
}

bool TaskThread::TakeNext(ActionRunner& next) {
  std::lock_guard guard(_lock);
  _working = !_queuedActions.empty();
  if (!_working) return false;
  next = std::move(_queuedActions.front());
  _queuedActions.pop_front();
  return true;
}

int TaskThread::Pending() const {
  std::lock_guard guard(_lock);
  // _working stays true until TakeNext finds the queue empty, so zero means that the last task has
  // finished and not just been taken.
  return static_cast<int>(_queuedActions.size()) + (_working ? 1 : 0);
}

bool TaskThread::FindAction(const Work& work) const {
  std::lock_guard guard(_lock);
  ActionRunner wanted(work);
  return std::ranges::any_of(_queuedActions, [&](auto& queued) { return queued.IsSameTask(wanted); });
}

bool TaskThread::RemoveAction(const Work& work) {
  std::lock_guard guard(_lock);
  ActionRunner unwanted(work);
  return std::erase_if(_queuedActions, [&](auto& queued) { return queued.IsSameTask(unwanted); }) > 0;
}

engine::Task<> TaskThread::WaitFor() {
  if (Pending() > 0) co_await engine::Until([this] { return Pending() == 0; });
}

}  // namespace OVF::Tasks
