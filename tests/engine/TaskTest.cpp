#include <gtest/gtest.h>

#include "base/Answer.h"
#include "base/Clock.h"
#include "base/Task.h"

using namespace engine;

namespace {

struct TaskTest : testing::Test {
  std::vector<std::string> said;
  Tasks tasks{Phase::Steps};

  void SetUp() override { Clock::Reset(); }
  void Frame(double seconds = 0.1) {
    Clock::Advance(seconds);
    WaitingLine::Of(Phase::Awaits).GoOn();
    WaitingLine::Of(Phase::Steps).GoOn();
  }
  Task<> Say(std::string word, double after) {
    co_await Seconds(after);
    said.push_back(word);
  }
  Task<int> Count(int frames) {
    for (int i = 0; i < frames; ++i) co_await NextFrame();
    co_return frames;
  }
};
using Words = std::vector<std::string>;

}  // namespace

TEST_F(TaskTest, RunsToItsFirstWaitAtOnceAndThenFrameByFrame) {
  auto story = [](TaskTest& t) -> Task<> {
    t.said.push_back("begin");
    int frames = co_await t.Count(2);
    t.said.push_back("after " + std::to_string(frames));
    co_await t.Say("said", 0.25);
    co_await Seconds(0);
    t.said.push_back("end");
  };
  int number = tasks.Start(story(*this));
  EXPECT_EQ(said, Words{"begin"});
  Frame(), Frame();
  EXPECT_EQ(said.back(), "after 2");
  Frame(), Frame();
  EXPECT_EQ(said.back(), "after 2");
  Frame();
  EXPECT_EQ(said.back(), "said");
  EXPECT_TRUE(tasks.IsRunning(number));
  Frame();
  EXPECT_EQ(said.back(), "end");
  EXPECT_FALSE(tasks.IsRunning(number));
}

TEST_F(TaskTest, AllGoesOnWithTheLastOfThem) {
  auto story = [](TaskTest& t) -> Task<> {
    std::vector<Task<>> both;
    both.push_back(t.Say("slow", 0.3));
    both.push_back(t.Say("quick", 0.1));
    co_await All(std::move(both));
    t.said.push_back("both");
  };
  tasks.Start(story(*this));
  for (int i = 0; i < 4; ++i) Frame();
  EXPECT_EQ(said, (Words{"quick", "slow", "both"}));
}

TEST_F(TaskTest, ATaskMayStopItselfOrOneThatIsDueInTheSameFrame) {
  int other = 0;
  auto stops = [](TaskTest& t, int& other) -> Task<> {
    co_await NextFrame();
    t.tasks.Stop(other);
    t.tasks.StopAll();
    t.said.push_back("still here");
    co_await NextFrame();
    t.said.push_back("never");
  };
  tasks.Start(stops(*this, other));
  other = tasks.Start(Say("stopped", 0));
  Frame(), Frame(), Frame();
  EXPECT_EQ(said, Words{"still here"});
}

// The round waits for answers that tasks were given: they have to go with the task, not with the next one.
TEST_F(TaskTest, WhatATaskWasGivenGoesWithItsEnd) {
  auto hold = [](Answer, double seconds) -> Task<> { co_await Seconds(seconds); };
  tasks.Start(hold(Answer([this] { said.push_back("answered"); }), 0.1));
  EXPECT_EQ(said, Words());
  Frame();
  EXPECT_EQ(said, Words{"answered"});
}

TEST_F(TaskTest, SoItDoesWhenATaskStopsItself) {
  auto hold = [](TaskTest& t, Answer) -> Task<> {
    co_await NextFrame();
    t.tasks.StopAll();
    co_await NextFrame();
  };
  tasks.Start(hold(*this, Answer([this] { said.push_back("answered"); })));
  Frame();
  EXPECT_EQ(said, Words{"answered"});
}

TEST_F(TaskTest, AFailureEndsOnlyItsOwnTask) {
  auto fails = []() -> Task<> {
    co_await NextFrame();
    throw std::runtime_error("the shell is empty");
  };
  auto waitsInVain = [](TaskTest& t) -> Task<> {
    try {
      co_await Until([]() -> bool { throw std::runtime_error("nobody to ask"); });
    } catch (const std::exception& failure) {
      t.said.push_back(failure.what());
    }
  };
  tasks.Start(fails());
  tasks.Start(waitsInVain(*this));
  tasks.Start(Say("fine", 0));
  Frame();
  EXPECT_EQ(said, (Words{"nobody to ask", "fine"}));
  EXPECT_TRUE(tasks.IsEmpty());
}

TEST_F(TaskTest, AMillionShortTasksNeedNoMoreStackThanOne) {
  auto loop = [](int& sum) -> Task<> {
    auto one = []() -> Task<int> { co_return 1; };
    for (int i = 0; i < 1000000; ++i) sum += co_await one();
  };
  int sum = 0;
  tasks.Start(loop(sum));
  EXPECT_EQ(sum, 1000000);
}
