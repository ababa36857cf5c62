#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <mutex>

#include "base/Action.h"

namespace OVF::Lib {

// Actions that wait for the one who runs this loop. Anybody may add some.
class OVFLoop {
 public:
  static OVFLoop& GetMainLoop();  // one for all; whoever wants its actions done runs it
  void AddAction(engine::Action<> action);
  void TellOfEach(std::function<void()> added);  // who runs it hears of each action here
  bool Execute();  // runs the oldest action; false when there is none. A failure is only logged.

 private:
  std::mutex _lock;
  std::deque<engine::Action<>> _messageQueues;
  std::function<void()> _added;
};

// The handle by which others post to a loop.
class OVFHandler {
 public:
  explicit OVFHandler(std::shared_ptr<OVFLoop> loop) : _loop(std::move(loop)) {}
  void Post(engine::Action<> action) const { _loop->AddAction(std::move(action)); }

 private:
  std::shared_ptr<OVFLoop> _loop;
};

}  // namespace OVF::Lib
