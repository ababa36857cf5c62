/*
 * Tests the queue that runs commands and timers for the game logic. A coroutine awaits Dispatch
 * again and again; a dispatch takes the waiting commands in order and then the timers that are
 * due. Commands and timers write words into the fixture's list, and taking that list also empties
 * it, so a check sees just what happened since the one before.
 */
#include "base/Clock.h"
#include "framework/FreshGame.h"
#include "messaging/CommandQueue.h"
#include "messaging/Messenger.h"

using namespace OVF;

namespace {

using Words = std::vector<std::string>;

struct CommandQueueTest : FreshGame {
  CommandQueue queue;
  Words done;
  // Declared after the queue and the words, so it is destroyed before them and no coroutine
  // outlives what it refers to.
  engine::Tasks tasks;
  auto Do(std::string word) {
    return [this, word] { done.push_back(word); };
  }
  Words Done() { return std::exchange(done, {}); }
  void Loop() {
    // The lambda is gone when Loop returns while its coroutine goes on, so the queue comes in as a
    // parameter; a capture would dangle.
    auto loop = [](CommandQueue& queue) -> engine::Task<> {
      while (true) co_await queue.Dispatch();
    };
    tasks.Start(loop(queue));
  }
};

}  // namespace

TEST_F(CommandQueueTest, CommandsRunInTheNextFrameInTheirOrder) {
  queue.Register<std::string>("say", [this](const std::string& word) {
    done.push_back(word);
    // A command added during the dispatch still runs in the same frame, behind those already
    // waiting. The exception from b does not keep c from running.
    if (word == "a") queue.Add("say", "from a");
    if (word == "b") throw std::runtime_error("b stumbled");
  });
  Loop();
  queue.Add("say", "a");
  queue.Add("say", "b");
  queue.Add("nobody listens");
  queue.Add("say", "c");
  EXPECT_EQ(Done(), Words{});
  Frame();
  EXPECT_EQ(Done(), (Words{"a", "b", "c", "from a"}));
  Frame();
  EXPECT_EQ(Done(), Words{});
}

TEST_F(CommandQueueTest, TheClockGoesOncePerFrameAtItsOwnPace) {
  queue.TimeScale = 0.5;
  Frame(0.02);
  Loop();
  // The second loop dispatches in the same frame and must not move the clock again: 0.02 * 0.5
  // stays 0.01, and the next frame adds 0.04 * 0.5.
  Loop();
  EXPECT_DOUBLE_EQ(queue.CurrentTime(), 0.01);
  Frame(0.04);
  EXPECT_DOUBLE_EQ(queue.CurrentTime(), 0.03);
  EXPECT_DOUBLE_EQ(queue.DeltaTime(), 0.02);
}

TEST_F(CommandQueueTest, FixedStepsWaitForNoFrame) {
  // With a negative scale a dispatch counts 1/60 second and does not wait for a frame, so both
  // dispatches are over when Start returns.
  queue.TimeScale = -1;
  queue.Register("go", Do("go"));
  auto twice = [](CommandQueue& queue) -> engine::Task<> {
    queue.Add("go");
    co_await queue.Dispatch();
    co_await queue.Dispatch();
  };
  tasks.Start(twice(queue));
  EXPECT_EQ(Done(), Words{"go"});
  EXPECT_DOUBLE_EQ(queue.CurrentTime(), 2.0 / 60);
}

TEST_F(CommandQueueTest, DueTimersFireAfterTheCommandsYoungestFirst) {
  queue.Register("go", [this] {
    done.push_back("go");
    queue.AddTimer(Do("at once"), 0);
  });
  Loop();
  queue.AddTimer(Do("old"), 0);
  // The youngest timer fires first, so this one throws between "at once" and "old", and "old" must
  // fire all the same.
  queue.AddTimer([] { throw std::runtime_error("rusty"); }, 0);
  queue.AddTimer(Do("late"), 0.05);
  queue.Add("go");
  Frame();
  EXPECT_EQ(Done(), (Words{"go", "at once", "old"}));
  for (int i = 0; i < 4; ++i) Frame();
  EXPECT_EQ(Done(), Words{});
  Frame();
  EXPECT_EQ(Done(), Words{"late"});
}

// A timer that deletes itself and sets itself again must neither remove a stranger nor ring twice.
TEST_F(CommandQueueTest, TimersMayChangeTheTimers) {
  engine::Action<> again, old = Do("old");
  again = [&] {
    done.push_back("again");
    // "old" is deleted before its turn, and "oldest" still fires although the timers changed under
    // the running loop. The timer set again here waits for a later frame.
    queue.DeleteTimer(old);
    queue.DeleteTimer(again);
    queue.AddTimer(again, 0);
  };
  Loop();
  queue.AddTimer(Do("oldest"), 0);
  queue.AddTimer(old, 0);
  queue.AddTimer(old, 1);
  queue.AddTimer(again, 0);
  Frame();
  EXPECT_EQ(Done(), (Words{"again", "oldest"}));
  // As the youngest timer it fires first, and Clear takes "again" away before its turn.
  queue.AddTimer([&] { queue.Clear(); }, 0);
  Frame();
  Frame();
  EXPECT_EQ(Done(), Words{});
  EXPECT_LT(queue.CurrentTime(), 0.025);  // it began again with Clear
}

TEST_F(CommandQueueTest, WaitForFramesCountsFromOne) {
  auto wait = [](Words& done, int frames) -> engine::Task<> {
    done.push_back(std::to_string(co_await CommandQueue::WaitForFrames(frames)));
  };
  tasks.Start(wait(done, 1));
  tasks.Start(wait(done, 3));
  // A wait for 0 frames adds no word during the three frames of this test.
  tasks.Start(wait(done, 0));
  Frame();
  EXPECT_EQ(Done(), Words{"0"});
  Frame();
  Frame();
  EXPECT_EQ(Done(), Words{"2"});
}

// The way of every slide: the logic asks, the screen moves something and answers, the logic goes on.
TEST_F(CommandQueueTest, ARequestGoesToTheScreenAndItsAnswerComesBack) {
  Messenger messages;
  engine::Tasks screen{engine::Phase::Steps};
  auto note = [&](std::string what) { done.push_back(fmt::format("{}: {}", engine::Clock::Frame(), what)); };
  messages.Subscribe("BlocksRiseStart", [&] {
    note("the screen begins");
    auto rise = [](CommandQueue& queue) -> engine::Task<> {
      // The pause starts in frame 2 and ends some frames later; the command it then adds is run by
      // the logic's loop in frame 6.
      co_await engine::Seconds(0.03);
      queue.Add("BlocksRiseEnd");
    };
    screen.Start(rise(queue));
  });
  queue.Register("Slide", [&] {
    note("the logic asks");
    messages.Post("BlocksRiseStart");
  });
  queue.Register("BlocksRiseEnd", [&] { note("the logic goes on"); });
  Frame();
  Loop();
  queue.Add("Slide");
  for (int i = 0; i < 8; ++i) Frame();
  EXPECT_EQ(Done(), (Words{"2: the logic asks", "2: the screen begins", "6: the logic goes on"}));
}
