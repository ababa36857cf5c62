#pragma once
#include <condition_variable>
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

#include "app/Singleton.h"

namespace game {

struct TaskData {
  std::string Name;
  std::function<void()> Tasks;
  std::function<void(std::string_view)> CallBack;  // on the worker too; gets no text
};

// Saves the round while the player goes on with it. One task runs at a time, on a thread of its own. Of those
// that come meanwhile only the newest counts: it holds everything that the older ones would have written.
class TaskQueue : public Singleton<TaskQueue> {
 public:
  ~TaskQueue();  // the last one is still written
  void AddTaskAndRunning(TaskData task);
  bool IsTasking() const;

 private:
  mutable std::mutex _lock;
  std::condition_variable_any _wake;
  std::optional<TaskData> _current;  // runs, or is about to
  std::optional<TaskData> _next;
  std::jthread _thread;

  void Work(std::stop_token stop);
  static void Run(const TaskData& task);
};

}  // namespace game
