#pragma once
#include <deque>
#include <mutex>

#include "tasks/ActionRunner.h"

namespace OVF::Tasks {

// Work that waits for the main thread. What the main thread adds while the list is being drained still
// belongs to this drain; what other threads add then waits for the next one.
class TaskList {
 public:
  void Add(ActionRunner runner, bool ignoreIfExists);
  void Drain(ActionRunner::Warn warn);  // main thread only
  void Clear();                         // nothing of it will run, and nobody waits for it any longer

 private:
  bool TakeNext(ActionRunner& next);
  std::mutex _lock;
  std::deque<ActionRunner> _tasks, _forNextDrain;
  bool _draining = false;
};

}  // namespace OVF::Tasks
