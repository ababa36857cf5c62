#pragma once
#include "utility/async/AwaitAsync.h"

namespace game::Utility {

// An operation with a result, as a request has that waits for its answer. It can be used again after Reset.
template <class T>
class AsyncCompletionSource : public AwaitAble {
 public:
  // Stands for a request that was never made: over, with the error "null".
  static const std::shared_ptr<AsyncCompletionSource>& NullObject() {
    static const auto null = [] {
      auto source = std::make_shared<AsyncCompletionSource>();
      source->SetError("null");
      return source;
    }();
    return null;
  }

  void Done(T value) {
    if (IsDone()) return;
    StopTimeout();
    Complete("", [&] { _result = std::move(value); });
  }
  const T& Result() const { return _result; }  // once it is done

  void Reset() {
    StopTimeout();
    ++_use;
    _result = T();
    _isTimeout = false;
    Reopen();
  }

  // Ends it with the error "Timed Out" when nothing else has by then; 0 is never. Main thread only.
  void Timeout(double seconds) {
    if (seconds <= 0) return;
    IAwaiter delay = AwaitAsync::Delay(seconds);
    SetTimeout(delay);
    delay->OnCompleted([source = weak_from_this(), use = _use.load()](AwaitAble& delay) {
      auto self = std::static_pointer_cast<AsyncCompletionSource>(source.lock());
      if (self && self->_use == use && !delay.HasFailed()) self->TimeOut();
    });
  }
  bool IsTimeout() const { return _isTimeout; }

 private:
  void TimeOut() {
    if (Complete("Timed Out", [this] { _isTimeout = true; })) OnCancel();
  }
  void StopTimeout() {
    if (IAwaiter delay = SetTimeout(nullptr)) delay->Cancel();
  }
  IAwaiter SetTimeout(IAwaiter delay) {
    std::lock_guard guard(_timeoutLock);
    return std::exchange(_timeout, std::move(delay));
  }

  T _result{};
  std::atomic<bool> _isTimeout = false;
  std::atomic<int> _use = 0;  // a time-out set for an earlier request doesn't end this one
  std::mutex _timeoutLock;
  IAwaiter _timeout;
};
template <class T>
using IAwaiterOf = std::shared_ptr<AsyncCompletionSource<T>>;

}  // namespace game::Utility
