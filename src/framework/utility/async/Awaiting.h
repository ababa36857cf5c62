#pragma once
#include <coroutine>
#include <optional>
#include <type_traits>

#include "base/Failure.h"
#include "base/Task.h"
#include "utility/async/AsyncCompletionSource.h"
#include "utility/async/Sleeper.h"

// Functions that wait for operations and are operations themselves. They begin at once and go on wherever the
// awaited operation ends, also on a worker; a failure becomes the error text of what they returned.
//
//   IAwaiterOf<std::string> Greet(std::string name) {
//     auto answer = co_await Ask(name);
//     co_await AwaitAsync::SwitchToMainThread();
//     co_return answer->HasFailed() ? "nobody there" : answer->Result();
//   }
//
// A Task of the game can wait for an operation too; it goes on with its next frame.
namespace game::Utility {

// co_await gives back the operation itself, over now, so that its error and result can be read.
template <class Operation>
class Awaiter : public engine::Wait {
 public:
  explicit Awaiter(std::shared_ptr<Operation> operation) : _operation(std::move(operation)) {}
  bool IsOver() override { return !_operation || _operation->IsDone(); }
  bool await_ready() { return IsOver(); }

  template <class Promise>
  bool await_suspend(std::coroutine_handle<Promise> who) {
    if constexpr (std::is_base_of_v<engine::PromiseBase, Promise>) {
      engine::Wait::await_suspend(who);
      return true;
    } else {
      auto operation = _operation;  // once somebody can wake us, we may be gone from here
      auto sleeper = std::make_shared<Sleeper>(who);
      if (operation->OnCompleted([sleeper](AwaitAble&) { sleeper->Wake(); })) return true;
      sleeper->Release();
      return false;
    }
  }
  std::shared_ptr<Operation> await_resume() { return std::move(_operation); }

 private:
  std::shared_ptr<Operation> _operation;
};

template <class Operation>
requires std::is_base_of_v<AwaitAble, Operation> Awaiter<Operation>
operator co_await(std::shared_ptr<Operation> operation) { return Awaiter<Operation>(std::move(operation)); }

// How such a function ends: everything in it is gone before anybody hears of its end.
template <class Self, class Operation>
struct AwaitMethodBuilder {
  std::shared_ptr<Operation> operation = std::make_shared<Operation>();
  std::optional<std::string> failure;

  struct End {
    bool await_ready() noexcept { return false; }
    void await_suspend(std::coroutine_handle<Self> who) noexcept {
      Self ended = std::move(who.promise());
      who.destroy();
      if (ended.failure)
        ended.operation->SetError(*ended.failure);
      else
        ended.Finish();
    }
    void await_resume() noexcept {}
  };
  std::shared_ptr<Operation> get_return_object() { return operation; }
  std::suspend_never initial_suspend() noexcept { return {}; }
  End final_suspend() noexcept { return {}; }
  void unhandled_exception() { failure = engine::FailureText(); }
};

struct AsyncAwaitMethodBuilder : AwaitMethodBuilder<AsyncAwaitMethodBuilder, SimpleAsyncOperation> {
  void return_void() {}
  void Finish() { operation->Done(); }
};

template <class T>
struct AsyncAwaitMethodBuilderOf
    : AwaitMethodBuilder<AsyncAwaitMethodBuilderOf<T>, AsyncCompletionSource<T>> {
  std::optional<T> result;
  template <class U>
  void return_value(U&& value) {
    result.emplace(std::forward<U>(value));
  }
  void Finish() { this->operation->Done(std::move(*result)); }
};

}  // namespace game::Utility

template <class... Args>
struct std::coroutine_traits<game::Utility::IAwaiter, Args...> {
  using promise_type = game::Utility::AsyncAwaitMethodBuilder;
};
template <class T, class... Args>
struct std::coroutine_traits<game::Utility::IAwaiterOf<T>, Args...> {
  using promise_type = game::Utility::AsyncAwaitMethodBuilderOf<T>;
};
