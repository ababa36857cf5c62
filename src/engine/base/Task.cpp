/*
 * Drives the coroutines frame by frame. A Wait enters the line of its strand's phase, and GoOn
 * resumes those whose wait is over; what they then run may start, stop or destroy other tasks.
 * Tasks owns what was started, and a task stopped while its own code is on the call stack is kept
 * in Ending until a GoOn finishes. The lines and Ending are shared by all owners and have no lock,
 * so everything here belongs on one thread.
 */
#include "base/Task.h"

#include <algorithm>
#include <iterator>

#include "base/Failure.h"

namespace engine {

void Wait::Join(Strand& strand) {
  // With no place in a line nothing resumes the coroutine again, which is how a task that stopped
  // itself ends at its next wait.
  if (strand.cancelled) return;
  _strand = &strand;
  _line = &WaitingLine::Of(strand.phase);
  _place = _line->_waiting.size();
  _line->_waiting.push_back(this);
}

void Wait::Leave() {
  // Leaves a gap instead of erasing: GoOn may be walking this vector, and the others' _place must
  // stay true.
  if (_line) _line->_waiting[_place] = nullptr;
  _line = nullptr;
}

bool Wait::IsOverOrFailed() {
  try {
    return IsOver();
  } catch (...) {
    // Thrown on from here it would unwind GoOn and leave the rest of the line unasked;
    // await_resume throws it inside the waiting coroutine instead.
    _failure = std::current_exception();
    return true;
  }
}

WaitingLine& WaitingLine::Of(Phase phase) {
  static WaitingLine awaits, steps;
  return phase == Phase::Awaits ? awaits : steps;
}

void WaitingLine::GoOn() {
  // The count is taken once, so waits added during the walk are left for the next frame. An index
  // survives the vector's growth, an iterator would not.
  for (size_t i = 0, count = _waiting.size(); i < count; ++i) {
    Wait* wait = _waiting[i];
    if (!wait || !wait->IsOverOrFailed()) continue;
    if (_waiting[i] != wait) continue;  // its own condition ended it
    Strand& strand = *wait->_strand;
    // Before the resume, because the wait lies in the coroutine's frame and may be gone
    // afterwards. The strand outlives it: End keeps a Running whose count is above 0.
    wait->Leave();
    ++strand.running;
    wait->_who.resume();
    --strand.running;
  }
  // Closes the gaps and renumbers: A, gap, B becomes A at 0 and B at 1.
  size_t kept = 0;
  for (Wait* wait : _waiting) {
    if (!wait) continue;
    wait->_place = kept;
    _waiting[kept++] = wait;
  }
  _waiting.resize(kept);
  Tasks::FreeEnding();
}

namespace {
// The outermost coroutine of every started task. Nobody awaits it, so a failure not caught here
// would stay unread in its promise.
Task<> Report(Task<> task) {
  try {
    co_await task;
  } catch (...) {
    TellFailure("A task failed: " + FailureText());
  }
  // With it goes what it was given: somebody may wait for just that, as the round does for an Answer.
  task.Reset();
}

}  // namespace

int Tasks::Start(Task<> task) {
  ForgetDone();
  int number = ++_last;
  _running.push_back(std::make_unique<Running>(number, Strand{_phase}, Report(std::move(task))));
  Running& running = *_running.back();
  running.task.Start(running.strand);
  // Looked up again by number, since the task may have ended or stopped itself during its first
  // run.
  return IsRunning(number) ? number : 0;
}

bool Tasks::IsRunning(int number) const {
  return std::ranges::any_of(_running, [&](auto& r) { return r->number == number && !r->task.IsDone(); });
}

bool Tasks::IsEmpty() const {
  return std::ranges::all_of(_running, [](auto& running) { return running->task.IsDone(); });
}

void Tasks::Stop(int number) {
  auto found = std::ranges::find(_running, number, [](auto& running) { return running->number; });
  if (found == _running.end()) return;
  // Taken out of the list first: destroying a task runs its locals' destructors, which may call
  // this owner again.
  auto running = std::move(*found);
  _running.erase(found);
  End(std::move(running));
}

void Tasks::StopAll() {
  for (auto& running : std::exchange(_running, {})) End(std::move(running));
}

void Tasks::ForgetDone() {
  std::erase_if(_running,
                [](auto& running) { return running->task.IsDone() && running->strand.running == 0; });
}

std::vector<std::unique_ptr<Tasks::Running>>& Tasks::Ending() {
  static std::vector<std::unique_ptr<Running>> ending;
  return ending;
}

void Tasks::End(std::unique_ptr<Running> running) {
  running->strand.cancelled = true;
  if (running->strand.running > 0) Ending().push_back(std::move(running));
}

// Whatever they hold may end others as it goes, so it goes last.
void Tasks::FreeEnding() {
  auto& ending = Ending();
  auto rest = std::ranges::partition(ending, [](auto& one) { return one->strand.running > 0; });
  std::vector<std::unique_ptr<Running>> gone(std::move_iterator(rest.begin()),
                                             std::move_iterator(rest.end()));
  ending.erase(rest.begin(), rest.end());
}

namespace {

// One child of All. The last to end hands over at its final suspend, never from inside a body.
struct Child {
  struct promise_type : PromiseBase {
    size_t* left = nullptr;
    std::coroutine_handle<>* parent = nullptr;
    Child get_return_object() { return Child(std::coroutine_handle<promise_type>::from_promise(*this)); }
    struct Final {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> self) noexcept {
        // The count lives in the parent's frame, so it isn't touched again once the parent may go
        // on.
        return --*self.promise().left == 0 ? *self.promise().parent : std::noop_coroutine();
      }
      void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
  };
  std::coroutine_handle<promise_type> handle;
  explicit Child(std::coroutine_handle<promise_type> handle) : handle(handle) {}
  Child(Child&& other) noexcept : handle(std::exchange(other.handle, {})) {}
  ~Child() {
    if (handle) handle.destroy();
  }
};
Child Join(Task<> task) { co_await task; }

struct AllWait {
  std::vector<Child> children;
  size_t left = 0;
  std::coroutine_handle<> parent;
  bool await_ready() const noexcept { return children.empty(); }
  template <class P>
  bool await_suspend(std::coroutine_handle<P> who) {
    parent = who;
    // With two children it starts at 3. If both end at once, the last line below makes it 0 and
    // the parent never suspends; if one still waits, 1 is left and that child's Final resumes the
    // parent.
    left = children.size() + 1;  // one more, so that nobody goes on while the children are being started
    for (Child& child : children) {
      auto& promise = child.handle.promise();
      promise.strand = who.promise().strand;
      promise.left = &left;
      promise.parent = &parent;
      child.handle.resume();
    }
    return --left != 0;
  }
  void await_resume() {
    // Runs when all have ended. The first failure in list order is thrown, not the earliest in
    // time; the others are dropped.
    for (Child& child : children)
      if (child.handle.promise().error) std::rethrow_exception(child.handle.promise().error);
  }
};

}  // namespace

Task<> All(std::vector<Task<>> tasks) {
  AllWait wait;
  for (Task<>& task : tasks) wait.children.push_back(Join(std::move(task)));
  co_await wait;
}

}  // namespace engine
