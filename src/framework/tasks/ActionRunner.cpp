/*
 * Runs one piece of work, turns whatever it throws into a warning, and then sets the flag, shared
 * by all copies, on which a waiting thread sleeps.
 */
#include "tasks/ActionRunner.h"

#include "base/Failure.h"

namespace OVF::Tasks {

ActionRunner ActionRunner::Awaited(Work work) {
  ActionRunner runner(std::move(work));
  runner._done = std::make_shared<std::atomic_flag>();
  return runner;
}

void ActionRunner::Run(Warn warn) const {
  try {
    _work();
  } catch (...) {
    warn(engine::FailureText());
  }
  Finish();
}

void ActionRunner::Wait() const {
  if (_done) _done->wait(false);
}

void ActionRunner::Finish() const {
  if (!_done) return;
  _done->test_and_set();
  _done->notify_all();
}

}  // namespace OVF::Tasks
