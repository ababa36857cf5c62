#include "framework/FreshGame.h"
#include "messaging/Messenger.h"

using namespace OVF;
using engine::Object;

namespace {

using Words = std::vector<std::string>;

struct MessengerTest : FreshGame {
  Messenger bus;
  Words heard;
  auto Hear(std::string word) {
    return [this, word] { heard.push_back(word); };
  }
  Words Heard() { return std::exchange(heard, {}); }
};

}  // namespace

TEST_F(MessengerTest, ListenersAreCalledByPriority) {
  bus.Subscribe("tide", Hear("last"), Priority::LAST);
  bus.Subscribe("tide", Hear("five"), 5);
  bus.Subscribe("tide", Hear("zero"));
  bus.Subscribe("tide", Hear("zero again"));
  bus.Subscribe("tide", Hear("first"), Priority::FIRST);
  bus.Subscribe("tide", Hear("very first"), std::numeric_limits<int>::min());
  bus.Subscribe("tide", Hear("last of all"), Priority::LAST);
  EXPECT_EQ(bus.Send("tide"), 7);
  EXPECT_EQ(Heard(), (Words{"very first", "first", "zero", "zero again", "five", "last", "last of all"}));
}

TEST_F(MessengerTest, PostsArriveInOrderAndNeverInsideTheCaller) {
  std::vector<int> scores;
  bus.Subscribe<int>("score", [&](int score) {
    scores.push_back(score);
    if (score == 1) bus.Post("score", 4);
  });
  EXPECT_EQ(bus.Post("score", 1), 1);
  bus.Post("score", 2);
  bus.Post("score", 3);
  EXPECT_TRUE(scores.empty());
  Frame();
  EXPECT_EQ(scores, (std::vector{1, 2, 3, 4}));
  EXPECT_FALSE(bus.IsProcessing());
}

TEST_F(MessengerTest, AChannelCarriesOneType) {
  bus.Post("tide");
  try {
    bus.Subscribe<int>("tide", [](int) {});
    FAIL();
  } catch (const std::logic_error& e) {
    EXPECT_STREQ(e.what(), "Messenger(tide): more than 1 message type defined");
  }
  bus.Reset();
  bus.Subscribe<int>("tide", [](int) {});
  EXPECT_EQ(bus.Send("tide", 3), 1);
}

// Whoever is called may end its own subscription, somebody else's, or bring in new ones.
TEST_F(MessengerTest, ListenersMayComeAndGoDuringAMessage) {
  SubscriptionHandle self, next;
  self = bus.Subscribe("tide", [&] {
    heard.push_back("a");
    self->Dispose();
    next->Dispose();
    bus.Subscribe("tide", Hear("a again"));
    bus.Subscribe("tide", Hear("later"), 3);
    bus.Subscribe("tide", Hear("earlier"), -1);
  });
  next = bus.Subscribe("tide", Hear("b"));
  bus.Subscribe("tide", Hear("c"));
  bus.Subscribe("tide", Hear("d"), 5);
  bus.Send("tide");
  EXPECT_EQ(Heard(), (Words{"a", "c", "later", "d"}));
  bus.Send("tide");
  EXPECT_EQ(Heard(), (Words{"earlier", "c", "a again", "later", "d"}));
}

TEST_F(MessengerTest, AFailingListenerDoesNotStopTheOthers) {
  bus.Subscribe("tide", [] { throw std::runtime_error("washed away"); });
  bus.Subscribe("tide", Hear("b"));
  EXPECT_EQ(bus.Send("tide"), 1);
  EXPECT_EQ(Heard(), Words{"b"});
}

TEST_F(MessengerTest, AnOwnersSubscriptionsEndWithIt) {
  Object& crab = Object::Make("crab");
  bus.Subscribe("tide", Hear("crab"), 0, &crab);
  auto handle = bus.Subscribe("tide", Hear("crab too"), 0, &crab);
  bus.Post("tide");
  crab.Destroy();
  handle->Dispose();
  Frame();
  EXPECT_EQ(Heard(), Words{});

  Object& neverSeen = Object::Make("never seen");
  neverSeen.Hide();
  bus.Subscribe("tide", Hear("never seen"), 0, &neverSeen);
  neverSeen.Destroy();
  Frame();
  EXPECT_EQ(bus.Send("tide"), 0);
}

TEST_F(MessengerTest, PausedPostsWait) {
  bus.Subscribe("tide", Hear("tide"));
  bus.Pause();
  bus.Post("tide");
  bus.Post("tide");
  Frame();
  EXPECT_EQ(bus.Pending(), 2);
  bus.Resume();
  bus.Resume();
  Frame();
  EXPECT_EQ(Heard(), (Words{"tide", "tide"}));
}

TEST_F(MessengerTest, ExecWaitsForTheAnswerOfTheLatest) {
  engine::Tasks tasks;
  bus.Subscribe("tide", Hear("tide"));
  auto first = bus.Register<int, int>("depth", [](int) -> engine::Task<int> { co_return 1; });
  bus.Register<int, int>("depth", [](int at) -> engine::Task<int> {
    co_await engine::NextFrame();
    co_return at * 2;
  });
  first->Dispose();
  auto ask = [](MessengerTest& test, bool now) -> engine::Task<> {
    int depth = co_await test.bus.Exec<int>("depth", 21, now);
    test.heard.push_back(std::to_string(depth));
    co_await test.bus.WaitFor();
    test.heard.push_back("quiet");
  };
  bus.Post("tide");
  tasks.Start(ask(*this, false));
  for (int i = 0; i < 4; ++i) Frame();
  EXPECT_EQ(Heard(), (Words{"tide", "42", "quiet"}));

  bus.Post("tide");
  tasks.Start(ask(*this, true));
  for (int i = 0; i < 4; ++i) Frame();
  EXPECT_EQ(Heard(), (Words{"42", "tide", "quiet"}));
}

TEST_F(MessengerTest, ExecWithoutAnAnswererGivesNothing) {
  engine::Tasks tasks;
  auto ask = [](MessengerTest& test) -> engine::Task<> {
    test.heard.push_back(co_await test.bus.Exec<std::string>("depth") + "nothing");
  };
  tasks.Start(ask(*this));
  EXPECT_EQ(Heard(), Words{"nothing"});
}

TEST_F(MessengerTest, ASlowListenerIsAwaitedByNobodyButWaitFor) {
  bus.Subscribe<int>("wave", [this](int height) -> engine::Task<> {
    co_await engine::NextFrame();
    heard.push_back("wave " + std::to_string(height));
  });
  EXPECT_EQ(bus.Send("wave", 3), 1);
  EXPECT_TRUE(bus.IsProcessing());
  Frame();
  EXPECT_FALSE(bus.IsProcessing());
  EXPECT_EQ(Heard(), Words{"wave 3"});
}
