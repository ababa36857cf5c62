#include <gtest/gtest.h>

#include <future>

#include "app/TaskQueue.h"

using namespace game;

namespace {

// What ran, in order. The first task waits until it is let go.
struct TaskQueueTest : testing::Test {
  std::promise<void> letGo;
  std::string done;

  void Add(
      std::string name, std::function<void()> work = [] {}) {
    TaskQueue::Instance().AddTaskAndRunning({.Name = name,
                                             .Tasks = std::move(work),
                                             .CallBack = [this, name](std::string_view) { done += name; }});
  }
  void TearDown() override { TaskQueue::Reset(); }
};

}  // namespace

TEST_F(TaskQueueTest, OnlyTheNewestOfThoseWaitingRuns) {
  Add("A", [&] { letGo.get_future().wait(); });
  for (auto name : {"B", "C", "D"}) Add(name);
  EXPECT_TRUE(TaskQueue::Instance().IsTasking());
  letGo.set_value();
  TaskQueue::Reset();  // at the end of the game the last one is still written
  EXPECT_EQ(done, "AD");
}

TEST_F(TaskQueueTest, GoesOnAfterAFailure) {
  Add("A", [&] {
    letGo.get_future().wait();
    throw std::runtime_error("the disk is full");
  });
  Add("B");
  letGo.set_value();
  while (TaskQueue::Instance().IsTasking()) std::this_thread::yield();
  Add("C");
  TaskQueue::Reset();
  EXPECT_EQ(done, "BC");
}
