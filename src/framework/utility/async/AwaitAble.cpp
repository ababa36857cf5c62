/*
 * Ends an operation once and tells those who wait. Cancel and SetError go through Complete, which
 * lets the first caller in under the lock, takes the handlers out and calls them after unlocking.
 * OnCompleted checks the same flag under the same lock, so a handler is either in time for that or
 * refused.
 */
#include "utility/async/AwaitAble.h"

#include <algorithm>

#include "base/Failure.h"
#include "base/MainThread.h"
#include "tasks/MainThreadTask.h"

namespace game::Utility {

std::string AwaitAble::Error() const {
  std::lock_guard guard(_lock);
  return _error;
}

bool AwaitAble::OnCompleted(Handler handler) {
  std::lock_guard guard(_lock);
  if (_isDone) return false;
  _handlers.push_back(std::move(handler));
  return true;
}

void AwaitAble::RemoveCompleted(const Handler& handler) {
  std::lock_guard guard(_lock);
  // Removes one handler, the newest of several equal ones. The base of a reverse iterator lies one
  // past its element, hence the step before converting.
  auto last = std::find(_handlers.rbegin(), _handlers.rend(), handler);
  if (last != _handlers.rend()) _handlers.erase(std::next(last).base());
}

bool AwaitAble::Complete(std::string_view error, const std::function<void()>& before) {
  auto alive = weak_from_this().lock();  // whoever is told may let go of it
  std::vector<Handler> handlers;
  {
    std::lock_guard guard(_lock);
    if (_isDone) return false;
    // Runs before _isDone is set, so whoever sees the operation done finds its result stored. It
    // must not call Error or OnCompleted, which take the same lock.
    if (before) before();
    _error = error;
    _isDone = true;
    handlers.swap(_handlers);
  }
  auto tell = [this, alive, handlers = std::move(handlers)] {
    for (const Handler& handler : handlers) engine::Guarded([&] { handler(*this); });
  };
  if (_tellsMainThread && !engine::MainThread::IsCurrent())
    MainThreadTask::AddTask(std::move(tell));
  else
    tell();
  return true;
}

void AwaitAble::ContinueOnCapturedContext() { _tellsMainThread = engine::MainThread::IsCurrent(); }

void AwaitAble::Cancel() {
  if (Complete(CancelError)) OnCancel();
}

void AwaitAble::SetError(std::string error) {
  // OnCancel comes after the handlers have been called or queued, and only if this call ended the
  // operation.
  if (Complete(error)) return OnCancel();
  std::lock_guard guard(_lock);
  _error = std::move(error);
}

void AwaitAble::Reopen() {
  std::lock_guard guard(_lock);
  _error.clear();
  _isDone = false;
}

const IAwaiter& CompletedAsyncOperation::DefaultObject() {
  static const IAwaiter completed = [] {
    auto operation = std::make_shared<CompletedAsyncOperation>();
    operation->Complete();
    return operation;
  }();
  return completed;
}

const IAwaiter& NullAsyncOperation::DefaultObject() {
  static const IAwaiter null = [] {
    auto operation = std::make_shared<NullAsyncOperation>();
    operation->SetError("NullAsyncOperation");
    return operation;
  }();
  return null;
}

}  // namespace game::Utility
