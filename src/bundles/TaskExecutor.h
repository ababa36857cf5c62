#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Failure.h"

namespace game {

// Free: hasn't begun, or is to begin anew. Waiting: for others; that costs nothing.
enum class TaskStatus { Free, Waiting, Executing, Finished };

// One piece of work that takes a few frames. By its name others find out that it is under way already.
class BaseTask : public std::enable_shared_from_this<BaseTask> {
 public:
  explicit BaseTask(std::string name) : Name(std::move(name)) {}
  virtual ~BaseTask() = default;

  virtual void Execute() = 0;  // begins
  virtual void Update() {}     // in each run
  virtual float Progress() const { return 0; }
  virtual void Join(BaseTask& /*same*/) {}  // somebody else wants the same: both are told
  virtual void Fail() { TaskState = TaskStatus::Finished; }

  const std::string Name;
  TaskStatus TaskState = TaskStatus::Free;
};

// One that tells how it ended.
template <class... Result>
class TellingTask : public BaseTask {
 public:
  using Callback = std::function<void(Result...)>;
  TellingTask(std::string name, Callback finished) : BaseTask(std::move(name)) {
    if (finished) _finished.push_back(std::move(finished));
  }
  void Join(BaseTask& same) override {
    auto& others = dynamic_cast<TellingTask&>(same)._finished;
    _finished.insert(_finished.end(), others.begin(), others.end());
  }

 protected:
  void Finish(Result... result) {
    TaskState = TaskStatus::Finished;
    auto finished = std::move(_finished);
    for (auto& callback : finished) engine::Guarded([&] { callback(result...); });
  }

 private:
  std::vector<Callback> _finished;
};

// Does the work of the bundles a little in each frame. No more than a few tasks are busy at a time; who came
// first has the first turn.
class TaskExecutor {
 public:
  int MaxExecuteCount = 10;

  void AddTask(std::shared_ptr<BaseTask> task);  // it joins with the next run
  bool HasTask(std::string_view name) const { return GetTaskState(name).has_value(); }
  std::optional<TaskStatus> GetTaskState(std::string_view name) const;  // none: there is no such task
  void Update();

 private:
  void Admit();
  std::vector<std::shared_ptr<BaseTask>> _tasks, _needAddTasks;
};

}  // namespace game
