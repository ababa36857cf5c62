#include <atomic>
#include <thread>

#include "Eventually.h"
#include "base/Answer.h"
#include "base/Log.h"
#include "framework/FreshGame.h"
#include "tasks/MainThreadTask.h"

using namespace OVF;
using namespace OVF::Tasks;

namespace {

using Words = std::vector<std::string>;

struct ThreadsTest : FreshGame {
  Words done;
  auto Do(std::string word) {
    return [this, word] { done.push_back(word); };
  }
};
void PlainFunction() {}

}  // namespace

TEST_F(ThreadsTest, QueuedWorkRunsOnceAFrameInOrder) {
  MainThreadTask::AddTaskToLateUpdate(Do("late"));
  MainThreadTask::AddTask([this] {
    done.push_back("a");
    MainThreadTask::AddTask(Do("from a"));
    throw std::runtime_error("a stumbled");
  });
  MainThreadTask::AddTask(Do("b"));
  MainThreadTask::RunTask(Do("at once"));
  EXPECT_EQ(std::exchange(done, {}), Words{"at once"});
  Frame();
  EXPECT_EQ(done, (Words{"a", "b", "from a", "late"}));
}

// Work often carries an answer, which is sent when the work is over and forgotten.
TEST_F(ThreadsTest, WhatWorkLeavesBehindMayQueueMore) {
  MainThreadTask::AddTask([answer = engine::Answer([this] { MainThreadTask::AddTask(Do("answered")); })] {});
  Frame();
  EXPECT_EQ(done, Words{"answered"});
}

TEST_F(ThreadsTest, TheSameWorkCanBeQueuedOnlyOnce) {
  struct Crab {
    int steps = 0;
    void Step() { ++steps; }
  } crab, other;
  for (Crab* who : {&crab, &crab, &other}) MainThreadTask::AddTask({who, &Crab::Step}, true);
  MainThreadTask::AddTask({&other, &Crab::Step});
  EXPECT_EQ(engine::Action<>(&PlainFunction), engine::Action<>(PlainFunction));
  Frame();
  EXPECT_EQ(crab.steps, 1);
  EXPECT_EQ(other.steps, 2);
  MainThreadTask::AddTask({&crab, &Crab::Step}, true);
  Frame();
  EXPECT_EQ(crab.steps, 2);
}

TEST_F(ThreadsTest, AWorkerWaitsForTheMainThread) {
  MainThreadTask::Initialize();
  std::atomic<int> answered = 0;
  std::jthread worker([&] {
    MainThreadTask::RunTask([] { throw std::runtime_error("nobody but the log hears of it"); });
    int answer = 0;
    MainThreadTask::RunTask([&] { answer = MainThreadTask::IsMainThread() ? 42 : 0; });
    answered = answer;
  });
  EXPECT_TRUE(Eventually([&] { return answered == 42; }));
}

TEST_F(ThreadsTest, TheFirstUseMustComeFromTheMainThread) {
  Words errors;
  auto tryIt = [&] {
    try {
      game::MainThreadTask::AddTask([] {});
    } catch (const std::logic_error& e) {
      errors.push_back(e.what());
    }
  };
  std::thread(tryIt).join();
  tryIt();
  EXPECT_EQ(errors, Words(2, "Initialize the class on the main thread, please!"));
  EXPECT_NO_THROW(MainThreadTask::AddTask([] {}));  // the framework's own is another one
}

TEST_F(ThreadsTest, AddedFromManyThreadsNothingIsLost) {
  MainThreadTask::Initialize();
  int count = 0;
  std::atomic<int> left = 4;
  std::vector<std::jthread> workers;
  for (int i = 0; i < 4; ++i)
    workers.emplace_back([&] {
      for (int n = 0; n < 500; ++n) MainThreadTask::AddTask([&] { ++count; });
      --left;
    });
  EXPECT_TRUE(Eventually([&] { return left == 0; }));
  Frame();
  Frame();
  EXPECT_EQ(count, 2000);
}
