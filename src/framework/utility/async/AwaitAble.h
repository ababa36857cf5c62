#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "base/Action.h"

namespace game::Utility {

// Something that takes its time, on whatever thread, and ends once: well, or with an error text. Whoever
// makes it ends it, one way or the other; until then it keeps those who wait for it. It is always shared.
//
//   IAwaiter answer = Ask();
//   co_await answer;
//   if (answer->HasFailed()) Log(answer->Error());
class AwaitAble : public std::enable_shared_from_this<AwaitAble> {
 public:
  using Handler = engine::Action<AwaitAble&>;

  virtual ~AwaitAble() = default;
  bool IsDone() const { return _isDone; }
  virtual bool IsValid() const { return true; }
  std::string Error() const;  // "" when all is well
  bool HasFailed() const { return !Error().empty(); }

  // Called when it ends, by the thread that ends it. False when it is over already: then nobody is called.
  bool OnCompleted(Handler handler);
  void RemoveCompleted(const Handler& handler);

  // From now on those who wait are told on the thread that calls this, if that is the game's own, and not on
  // whatever thread ends the operation.
  void ContinueOnCapturedContext();

  virtual void Cancel();             // ends it with the error "by cancel"
  void SetError(std::string error);  // ends it with that error; when it was over, only the text changes

  static constexpr std::string_view CancelError = "by cancel";

 protected:
  // The one way to end. Only the first who tries succeeds; `before` runs then, before anybody is told.
  bool Complete(std::string_view error = "", const std::function<void()>& before = {});
  void Reopen();
  virtual void OnCancel() {}

 private:
  mutable std::mutex _lock;
  std::atomic<bool> _isDone = false;
  std::atomic<bool> _tellsMainThread = false;
  std::string _error;
  std::vector<Handler> _handlers;
};
using IAwaiter = std::shared_ptr<AwaitAble>;

// An operation that its maker ends by hand, and may use again.
class SimpleAsyncOperation : public AwaitAble {
 public:
  void Done() { Complete(); }
  void Reset() { Reopen(); }
};

// What to give back when there is nothing to wait for.
class CompletedAsyncOperation : public AwaitAble {
 public:
  static const IAwaiter& DefaultObject();
};

// What to give back when there is nothing to do it with. Its error is its name.
class NullAsyncOperation : public AwaitAble {
 public:
  static const IAwaiter& DefaultObject();
  bool IsValid() const override { return false; }
};

}  // namespace game::Utility
