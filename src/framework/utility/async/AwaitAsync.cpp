#include "utility/async/AwaitAsync.h"

#include "base/Failure.h"
#include "base/MainThread.h"
#include "tasks/MainThreadTask.h"
#include "utility/CustomUpdate.h"

namespace game::Utility {

namespace {

class AwaitAllImp : public AwaitAble {
 public:
  explicit AwaitAllImp(size_t awaiterLength) : _left(awaiterLength) {
    if (_left == 0) Complete();
  }
  void Count(const std::string& error) {
    std::string lastError;
    {
      std::lock_guard guard(_countLock);
      if (!error.empty()) _lastError = error;
      if (--_left > 0) return;
      lastError = _lastError;
    }
    Complete(lastError);
  }

 private:
  std::mutex _countLock;
  size_t _left;
  std::string _lastError;
};

class AwaitOneOfImp : public AwaitAble {
 public:
  void End(const std::string& error) { Complete(error); }
};

class DelayImp : public AwaitAble {
 public:
  void Start(double seconds) {
    auto self = std::static_pointer_cast<DelayImp>(shared_from_this());
    _uid = CustomUpdate::Add(seconds, [self] { self->Complete(); });
  }

 private:
  // Elsewhere the entry stays and finds nothing to do.
  void OnCancel() override {
    if (engine::MainThread::IsCurrent()) CustomUpdate::Remove(_uid);
  }
  uint64_t _uid = 0;
};

class WrapTaskImpl : public AwaitAble {
 public:
  void Start(engine::Task<> task) { _running.Start(Follow(*this, std::move(task))); }

 private:
  static engine::Task<> Follow(WrapTaskImpl& self, engine::Task<> task) {
    std::string error;
    try {
      co_await task;
    } catch (...) {
      error = engine::FailureText();
    }
    self.Complete(error);
  }
  void OnCancel() override { _running.StopAll(); }
  engine::Tasks _running;
};

// Calls back when the operation is over, at once when it is already.
void Follow(const IAwaiter& operation, AwaitAble::Handler next) {
  if (!operation->OnCompleted(next)) next(*operation);
}

}  // namespace

IAwaiter AwaitAsync::AwaitAll(const std::vector<IAwaiter>& awaiters) {
  auto all = std::make_shared<AwaitAllImp>(awaiters.size());
  for (const IAwaiter& awaiter : awaiters) {
    if (awaiter)
      Follow(awaiter, [all](AwaitAble& ended) { all->Count(ended.Error()); });
    else
      all->Count("");
  }
  return all;
}

IAwaiter AwaitAsync::AwaitOneOf(const std::vector<IAwaiter>& awaiters) {
  if (awaiters.empty()) return CompletedAsyncOperation::DefaultObject();
  auto first = std::make_shared<AwaitOneOfImp>();
  for (const IAwaiter& awaiter : awaiters) {
    Follow(awaiter, [first](AwaitAble& ended) { first->End(ended.Error()); });
    if (first->IsDone()) break;
  }
  return first;
}

IAwaiter AwaitAsync::Delay(double seconds) {
  auto delay = std::make_shared<DelayImp>();
  delay->Start(seconds);
  return delay;
}

IAwaiter AwaitAsync::WaitAction(engine::Action<>& action) {
  if (!action) return NullAsyncOperation::DefaultObject();
  auto operation = std::make_shared<SimpleAsyncOperation>();
  action = [before = action, operation] {
    before();
    operation->Done();
  };
  return operation;
}

IAwaiter AwaitAsync::WrapTask(engine::Task<> task) {
  auto operation = std::make_shared<WrapTaskImpl>();
  operation->Start(std::move(task));
  return operation;
}

void AwaitAsync::InitContext() { MainThreadTask::Initialize(); }

void AwaitAsync::RunInMain(engine::Action<> callback, bool sync) {
  if (engine::MainThread::IsCurrent()) return callback();
  if (sync)
    MainThreadTask::RunTask(std::move(callback));
  else
    MainThreadTask::AddTask(std::move(callback));
}

bool AwaitAsync::MainThreadSwitch::await_ready() const noexcept { return engine::MainThread::IsCurrent(); }

}  // namespace game::Utility
