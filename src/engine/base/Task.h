#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace engine {

template <class T = void>
class Task;

// When in a frame a task goes on after a wait: with the awaits, before the objects' own frame callbacks, or
// with the step routines, after them (see World).
enum class Phase { Awaits, Steps };

// What all coroutines of one started task share: who started it and whether it still counts.
struct Strand {
  Phase phase = Phase::Awaits;
  bool cancelled = false;
  int running = 0;  // above 0 while its code is on the call stack
};

struct PromiseBase {
  Strand* strand = nullptr;
  std::coroutine_handle<> next;  // who awaits us
  bool starting = false;         // the awaiting side is still inside its await_suspend
  std::exception_ptr error;

  struct Final {
    bool await_ready() noexcept { return false; }
    template <class P>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<P> self) noexcept {
      PromiseBase& promise = self.promise();
      return promise.next && !promise.starting ? promise.next : std::noop_coroutine();
    }
    void await_resume() noexcept {}
  };
  std::suspend_always initial_suspend() noexcept { return {}; }
  Final final_suspend() noexcept { return {}; }
  void unhandled_exception() noexcept { error = std::current_exception(); }
};

template <class T>
struct Promise : PromiseBase {
  std::optional<T> value;
  Task<T> get_return_object();
  template <class U>
  void return_value(U&& result) {
    value.emplace(std::forward<U>(result));
  }
  T Take() {
    if (error) std::rethrow_exception(error);
    return std::move(*value);
  }
};

template <>
struct Promise<void> : PromiseBase {
  Task<void> get_return_object();
  void return_void() {}
  void Take() {
    if (error) std::rethrow_exception(error);
  }
};

// A long operation, written as a plain function that waits:
//
//   Task<> Rise() {
//     co_await Seconds(0.2);
//     co_await Until([&] { return _settled; });
//   }
//
// The Task object owns it: destroying the Task ends the operation wherever it stands. A task runs when it is
// awaited by another one or started by its owner (Component::Run, Tasks::Start).
template <class T>
class [[nodiscard]] Task {
 public:
  using promise_type = Promise<T>;
  using Handle = std::coroutine_handle<promise_type>;

  Task() = default;
  explicit Task(Handle handle) : _handle(handle) {}
  Task(Task&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
  Task& operator=(Task&& other) noexcept {
    if (this != &other) {
      Reset();
      _handle = std::exchange(other._handle, {});
    }
    return *this;
  }
  ~Task() { Reset(); }

  void Reset() {
    if (_handle) std::exchange(_handle, {}).destroy();
  }
  bool IsDone() const { return !_handle || _handle.done(); }
  void Start(Strand& strand) {
    _handle.promise().strand = &strand;
    ++strand.running;
    _handle.resume();
    --strand.running;
  }
  T Result() { return _handle.promise().Take(); }

  struct Awaiter {
    Handle child;
    bool await_ready() const noexcept { return false; }
    // Answers with a bool, not with the child's handle: a loop of a million short tasks needs no more stack
    // than one.
    template <class P>
    bool await_suspend(std::coroutine_handle<P> parent) noexcept {
      PromiseBase& promise = child.promise();
      promise.strand = parent.promise().strand;
      promise.next = parent;
      promise.starting = true;
      child.resume();
      promise.starting = false;
      return !child.done();
    }
    T await_resume() { return child.promise().Take(); }
  };
  Awaiter operator co_await() noexcept { return {_handle}; }

 private:
  Handle _handle;
};

template <class T>
Task<T> Promise<T>::get_return_object() {
  return Task<T>(std::coroutine_handle<Promise>::from_promise(*this));
}
inline Task<void> Promise<void>::get_return_object() {
  return Task<void>(std::coroutine_handle<Promise>::from_promise(*this));
}

class WaitingLine;

// What a task waits for. It lies in the waiting coroutine's own frame and leaves the line with it.
class Wait {
 public:
  Wait() = default;
  Wait(const Wait&) = delete;
  virtual ~Wait() { Leave(); }
  virtual bool IsOver() = 0;  // asked once a frame, from the next frame on

  bool await_ready() const noexcept { return false; }
  template <class P>
  void await_suspend(std::coroutine_handle<P> who) {
    _who = who;
    Join(*who.promise().strand);
  }
  void await_resume() const {
    if (_failure) std::rethrow_exception(_failure);
  }

 private:
  friend class WaitingLine;
  bool IsOverOrFailed();
  void Join(Strand& strand);
  void Leave();
  std::coroutine_handle<> _who;
  Strand* _strand = nullptr;
  WaitingLine* _line = nullptr;
  size_t _place = 0;
  std::exception_ptr _failure;  // of IsOver: it is the waiting task's
};

// Everyone who waits in one phase of the frame, in the order in which they began to wait.
class WaitingLine {
 public:
  static WaitingLine& Of(Phase phase);
  // Goes on with those whose wait is over. Who begins to wait meanwhile has to wait for the next frame. Who
  // has stopped himself is gone when this returns.
  void GoOn();

 private:
  friend class Wait;
  std::vector<Wait*> _waiting;  // a gap is somebody who left
};

// The running tasks of one owner. They end with it, each exactly where it stands. A task may stop itself this
// way: it then runs on to its next wait and no further.
class Tasks {
 public:
  explicit Tasks(Phase phase = Phase::Awaits) : _phase(phase) {}
  ~Tasks() { StopAll(); }
  Tasks(const Tasks&) = delete;

  // Runs the task to its first wait at once. A failure goes to the log. The number names it for Stop; 0 when
  // it is already over.
  int Start(Task<> task);
  bool IsRunning(int number) const;
  void Stop(int number);
  void StopAll();
  bool IsEmpty() const;

 private:
  struct Running {
    int number;
    Strand strand;
    Task<> task;
  };
  Phase _phase;
  int _last = 0;
  std::vector<std::unique_ptr<Running>> _running;
  void ForgetDone();
  static void End(std::unique_ptr<Running> running);
  friend class WaitingLine;
  static std::vector<std::unique_ptr<Running>>& Ending();  // those who stopped themselves
  static void FreeEnding();
};

// All of them side by side; goes on when the last has ended. The first failure is passed on.
Task<> All(std::vector<Task<>> tasks);

}  // namespace engine
