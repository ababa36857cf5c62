#pragma once
#include <functional>
#include <mutex>
#include <optional>
#include <string>

#include "app/Singleton.h"
#include "base/Worker.h"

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
  void AddTaskAndRunning(TaskData task);
  bool IsTasking() const;

 private:
  mutable std::mutex _lock;
  std::optional<TaskData> _current;  // runs, or is about to
  std::optional<TaskData> _next;
  engine::Worker _worker;  // the last member: what it has begun, and the newest, is still written at the end

  void Work();
  static void Run(const TaskData& task);
};

}  // namespace game
