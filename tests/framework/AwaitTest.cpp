/*
 * Checks how operations end and how coroutines, tasks, time limits and threads wait for them. An
 * operation ends once, by a result, an error, a cancel or a time-out, and tells its handlers then;
 * Reset makes it ready for another round. Time passes only through the frames the tests run, so
 * limits of seconds cost no real waiting. The last tests bring in real threads and repeat
 * themselves to meet different interleavings.
 */
#include <thread>

#include "base/Clock.h"
#include "base/MainThread.h"
#include "framework/FreshGame.h"
#include "tasks/MainThreadTask.h"
#include "utility/async/Awaiting.h"

using namespace game::Utility;
using engine::MainThread;

namespace {

struct AwaitTest : FreshGame {
  int ends = 0;
  AwaitAble::Handler count = [this](AwaitAble&) { ++ends; };
  static std::shared_ptr<SimpleAsyncOperation> Make() { return std::make_shared<SimpleAsyncOperation>(); }
  // Each frame lasts 0.1 seconds, so ten of them make one second.
  static void Frames(int frames) {
    for (int i = 0; i < frames; ++i) Frame(0.1);
  }
};

}  // namespace

TEST_F(AwaitTest, AnOperationEndsOnce) {
  auto operation = Make();
  operation->OnCompleted(count);
  operation->Cancel();
  operation->Done();
  EXPECT_EQ(operation->Error(), "by cancel");
  // After the end a handler is refused: the call returns false and does not run it, so the caller
  // has to act on that itself.
  EXPECT_FALSE(operation->OnCompleted(count));
  // A later error replaces the text but tells nobody again, which is why the count stays at 1.
  operation->SetError("lost");
  EXPECT_EQ(operation->Error(), "lost");
  EXPECT_EQ(ends, 1);

  // Reset drops the error and the old handlers. The handler is registered anew and is called once
  // more, from 1 to 2.
  operation->Reset();
  operation->OnCompleted(count);
  operation->Done();
  EXPECT_EQ(ends, 2);
  EXPECT_FALSE(operation->HasFailed());
}

TEST_F(AwaitTest, ARequestTimesOutUnlessItIsAnswered) {
  auto request = std::make_shared<AsyncCompletionSource<int>>();
  request->OnCompleted(count);
  // A limit of 0 does not end the request at once. The answer comes after one second, and the
  // frames after it pass the two-second limit without effect.
  request->Timeout(0);
  request->Timeout(2);
  Frames(10);
  request->Done(42);
  Frames(20);
  EXPECT_EQ(request->Result(), 42);
  EXPECT_FALSE(request->IsTimeout() || request->HasFailed());

  request->Reset();
  request->OnCompleted(count);
  request->Timeout(2);
  // 1.9 seconds are too few and 2.1 are enough; stopping short of exactly 2.0 keeps rounding out
  // of the test. The answer that follows is too late, so the result stays 0.
  Frames(19);
  EXPECT_FALSE(request->IsDone());
  Frames(2);
  request->Done(1);
  EXPECT_EQ(request->Error(), "Timed Out");
  EXPECT_TRUE(request->IsTimeout());
  EXPECT_EQ(request->Result(), 0);
  EXPECT_EQ(ends, 2);
  EXPECT_EQ(AsyncCompletionSource<int>::NullObject()->Error(), "null");
}

// A request object is used again and again: what was set for the last request must not end the next one.
TEST_F(AwaitTest, ATimeOutEndsItsOwnRequestOnly) {
  auto request = std::make_shared<AsyncCompletionSource<int>>();
  // Both limits belong to the first request. After the Reset two seconds pass the old limit of 1,
  // and the request must end by its own limit of 3, reached within 31 frames.
  request->Timeout(1);
  request->Timeout(5);
  request->Done(1);
  request->Reset();
  request->Timeout(3);
  Frames(20);
  EXPECT_FALSE(request->IsDone());
  Frames(11);
  EXPECT_TRUE(request->IsTimeout());
}

TEST_F(AwaitTest, AllOrOneOf) {
  EXPECT_TRUE(AwaitAsync::AwaitAll({})->IsDone());
  EXPECT_TRUE(AwaitAsync::AwaitAll({nullptr})->IsDone());
  auto a = Make(), b = Make(), c = Make();
  // A null entry counts as already over and does not hold up the others.
  IAwaiter all = AwaitAsync::AwaitAll({a, nullptr, b});
  IAwaiter one = AwaitAsync::AwaitOneOf({c, b, a});
  // The first end decides for AwaitOneOf, even if it is a failure. AwaitAll still waits for b and
  // then passes on the error of a.
  a->SetError("a is lost");
  EXPECT_FALSE(all->IsDone());
  EXPECT_EQ(one->Error(), "a is lost");
  b->Done();
  EXPECT_EQ(all->Error(), "a is lost");
  EXPECT_TRUE(AwaitAsync::AwaitOneOf({c, b})->IsDone());
  // The operation that lost the race is left running, not cancelled.
  EXPECT_FALSE(c->IsDone());
  c->Cancel();
}

namespace {

IAwaiterOf<int> Double(IAwaiterOf<int> from) {
  // co_await yields the operation, not its value, so a failure has to be asked for. The exception
  // thrown here becomes the error of the returned operation.
  auto answer = co_await from;
  if (answer->HasFailed()) throw std::runtime_error("no answer: " + answer->Error());
  co_return answer->Result() * 2;
}
IAwaiter Nothing() { co_return; }

}  // namespace

TEST_F(AwaitTest, AFunctionIsAnOperationToo) {
  auto source = std::make_shared<AsyncCompletionSource<int>>();
  auto result = Double(Double(source));
  EXPECT_FALSE(result->IsDone());
  // Both functions go on inside this call, without a frame: 10 becomes 20 in the inner one and 40
  // in the outer.
  source->Done(10);
  EXPECT_EQ(result->Result(), 40);
  EXPECT_EQ(Double(AsyncCompletionSource<int>::NullObject())->Error(), "no answer: null");
  EXPECT_TRUE(Nothing()->IsDone());
}

TEST_F(AwaitTest, TasksAndOperationsWaitForEachOther) {
  auto source = std::make_shared<AsyncCompletionSource<int>>();
  auto task = [](IAwaiterOf<int> source, int& ends) -> engine::Task<> {
    ends = (co_await source)->Result();
    co_await engine::Seconds(1);
    throw std::runtime_error("washed away");
  };
  IAwaiter operation = AwaitAsync::WrapTask(task(source, ends));
  source->Done(7);
  Frames(1);
  EXPECT_EQ(ends, 7);
  Frames(11);
  EXPECT_EQ(operation->Error(), "washed away");
}

TEST_F(AwaitTest, AnActionIsOverWhenSomebodyCallsIt) {
  int calls = 0;
  engine::Action<> wave = [&] { ++calls; };
  // The wait hooks itself into the action, whose own work is still done when it is called.
  IAwaiter waved = AwaitAsync::WaitAction(wave);
  EXPECT_FALSE(waved->IsDone());
  wave();
  EXPECT_TRUE(waved->IsDone());
  EXPECT_EQ(calls, 1);
  engine::Action<> nothing;
  EXPECT_EQ(AwaitAsync::WaitAction(nothing), NullAsyncOperation::DefaultObject());
}

TEST_F(AwaitTest, WhoWaitsCanBeToldOnTheMainThread) {
  AwaitAsync::InitContext();
  auto operation = Make();
  std::thread::id toldOn;
  operation->ContinueOnCapturedContext();
  operation->OnCompleted([&](AwaitAble&) { toldOn = std::this_thread::get_id(); });
  // Done ends the operation on this thread, but the handler is held back until the next frame. The
  // join makes sure that the check below comes after Done.
  std::thread([&] { operation->Done(); }).join();
  EXPECT_TRUE(operation->IsDone());
  EXPECT_EQ(toldOn, std::thread::id());
  Frame();
  EXPECT_EQ(toldOn, std::this_thread::get_id());
}

// A socket answers on its own thread; the function that waits for it must still end up with the game.
TEST_F(AwaitTest, AFunctionComesBackToTheMainThread) {
  game::MainThreadTask::Initialize();
  // The answer may come before, during or after the co_await, so one try would prove little.
  for (int i = 0; i < 50; ++i) {
    auto source = std::make_shared<AsyncCompletionSource<int>>();
    std::jthread socket([source] { source->Done(1); });
    auto come = [](IAwaiterOf<int> source) -> IAwaiterOf<bool> {
      co_await source;
      co_await AwaitAsync::SwitchToMainThread();
      co_return MainThread::IsCurrent();
    };
    auto arrived = come(source);
    while (!arrived->IsDone()) Frame();
    ASSERT_TRUE(arrived->Result());
  }
}

TEST_F(AwaitTest, ManyMayTryToEndIt) {
  for (int i = 0; i < 50; ++i) {
    std::atomic<int> told = 0;
    auto source = std::make_shared<AsyncCompletionSource<int>>();
    source->OnCompleted([&](AwaitAble&) { ++told; });
    {
      // Both threads race to end it, and the closing brace joins them before the checks. If Done
      // wins the result is 5; if Cancel wins it is 0 and the operation has failed.
      std::jthread a([&] { source->Done(5); }), b([&] { source->Cancel(); });
    }
    ASSERT_EQ(told, 1);
    ASSERT_EQ(source->Result(), source->HasFailed() ? 0 : 5);
  }
}
