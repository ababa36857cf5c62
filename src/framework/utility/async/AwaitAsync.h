#pragma once
#include <vector>

#include "base/Action.h"
#include "base/Task.h"
#include "utility/async/AwaitAble.h"
#include "utility/async/Sleeper.h"

namespace game::Utility {

// Operations made of others, and the way between the threads.
class AwaitAsync {
 public:
  // Over when all are, with the error of the last one that failed.
  static IAwaiter AwaitAll(const std::vector<IAwaiter>& awaiters);
  // Over with the first one, and with its error. The others go on.
  static IAwaiter AwaitOneOf(const std::vector<IAwaiter>& awaiters);
  static IAwaiter Delay(double seconds);  // of game time; main thread only
  // Over when somebody calls the action next, which still does what it did before.
  static IAwaiter WaitAction(engine::Action<>& action);
  // A task of the game as an operation. It ends when the last one lets go of the operation.
  static IAwaiter WrapTask(engine::Task<> task);

  static void InitContext();  // once, on the main thread, before any other thread wants to get there
  // On the main thread the callback runs at once. Elsewhere it is queued there, and `sync` waits for it.
  static void RunInMain(engine::Action<> callback, bool sync = false);

  // Goes on on the main thread: co_await AwaitAsync::SwitchToMainThread();
  class MainThreadSwitch {
   public:
    explicit MainThreadSwitch(bool sync) : _sync(sync) {}
    bool await_ready() const noexcept;
    void await_suspend(std::coroutine_handle<> who) const {
      RunInMain([sleeper = std::make_shared<Sleeper>(who)] { sleeper->Wake(); }, _sync);
    }
    void await_resume() const noexcept {}

   private:
    bool _sync;
  };
  static MainThreadSwitch SwitchToMainThread() { return MainThreadSwitch(false); }
  static MainThreadSwitch SyncSwitchToMainThread() { return MainThreadSwitch(true); }  // the worker waits
};

}  // namespace game::Utility
