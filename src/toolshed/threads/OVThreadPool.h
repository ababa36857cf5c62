#pragma once
#include <atomic>
#include <chrono>
#include <deque>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "base/Worker.h"

namespace OVF::Tasks {

// Threads that share their work. There are more of them while there is much to do; every now and then those
// that are no longer needed go home.
class OVThreadPool {
 public:
  using Clock = std::chrono::steady_clock;
  using Duration = std::chrono::milliseconds;

  struct Sizes {
    int min = 3, max = 8;
    Duration longestSimpleTask{15'000};  // a task that calls itself simple may take so long
    Duration cleanupInterval{60'000};
  };
  // How a task ended. `failure` is what it threw.
  struct TaskStatus {
    bool Success = true;
    std::exception_ptr failure;
  };
  // By this its owner knows a task again.
  struct ClientHandle {
    std::atomic<bool> IsSimpleTask = false;
  };
  using Token = std::shared_ptr<ClientHandle>;
  using UserTask = std::function<void()>;
  using Callback = std::function<void(const TaskStatus&)>;

  OVThreadPool() : OVThreadPool(Sizes()) {}
  explicit OVThreadPool(Sizes sizes);  // throws when there would be no thread at all
  ~OVThreadPool();                     // waits for what is being done, and forgets the rest
  OVThreadPool(const OVThreadPool&) = delete;

  // The callback comes on the same thread, right after the task.
  Token QueueUserTask(UserTask task, Callback callback = {});
  // A task that is under way goes on to its end, but nobody is told.
  void CancelUserTask(const Token& token);
  size_t WorkerCount() const;

 private:
  struct TaskHandle {
    Token token;
    UserTask task;
    Callback callback;
  };
  struct JobWorker {
    TaskHandle handle;
    bool isBusy = false, isAborted = false;
    Clock::time_point startTime = Clock::time_point::max();
    engine::Worker thread{"Pool"};  // goes first
  };
  void HandOut();
  void Begin(JobWorker& worker, TaskHandle handle);
  void Do(JobWorker& worker);
  void CleanupPool();
  void CancelLongSimpleTasks();
  void Retire();

  const Sizes _sizes;
  mutable std::mutex _lock;
  std::deque<TaskHandle> _readyQueue;
  std::vector<std::unique_ptr<JobWorker>> _pool;
  std::vector<std::unique_ptr<JobWorker>> _retired;  // still at work, for nobody
  bool _isLeaving = false;
  engine::Worker _scheduler{"PoolCleaner"};
};

}  // namespace OVF::Tasks
