/*
 * Tests the event bus, the two kinds of singleton, the object pool and the list of last results
 * inside a FreshGame fixture that is built anew for each test. Listeners append to the fixture's
 * word list, and comparing that list shows both who was called and in which order. The other tests
 * compare addresses, names and counts to tell an object that was found again from one newly made.
 */
#include <chrono>
#include <thread>

#include "app/FixedSizeList.h"
#include "app/FixedSizeQueue.h"
#include "app/Messenger.h"
#include "app/Singleton.h"
#include "app/SingletonComponent.h"
#include "app/pools/ObjectPool.h"
#include "base/Log.h"
#include "framework/FreshGame.h"
#include "scene/Template.h"

using namespace game;
using engine::Object;

namespace {

using Words = std::vector<std::string>;

struct AppTest : FreshGame {
  Words heard;
  engine::TemplateNode shell = engine::Templates::Parse(R"(<object name="shell"/>)", "test.xml");
};
enum class Mood { Calm, Rough };

// The sleep keeps the constructor busy for 5 ms, so the other threads ask while the first one is
// still building; without it a missing lock would seldom show.
struct Lighthouse : Singleton<Lighthouse> {
  static inline std::atomic<int> built = 0;
  Lighthouse() {
    ++built;
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
};
struct Harbour : SingletonComponent<Harbour> {};

}  // namespace

TEST_F(AppTest, AnEventReachesThoseWithItsExactValues) {
  Messenger::AddListener<int, bool>(
      "tide", [&](int height, bool rising) { heard.push_back(fmt::format("{} {}", height, rising)); });
  // The first listener fixes the value types of an event. Adding or removing one with other types
  // throws, while a broadcast with wrong values calls nobody and logs a line.
  EXPECT_THROW(Messenger::AddListener("tide", [] {}), std::bad_cast);
  EXPECT_THROW(Messenger::RemoveListener<int>("tide", [](int) {}), std::bad_cast);
  Words log;
  int listening =
      engine::Log::Listen([&](engine::LogKind, std::string_view line) { log.emplace_back(line); });
  Messenger::Broadcast("ebb", 5);
  EXPECT_TRUE(log.empty()) << "nobody has to listen";
  Messenger::Broadcast("tide", 5);
  engine::Log::Unlisten(listening);
  EXPECT_EQ(log, Words{"\"tide\" carries something else than its listeners expect"});
  Messenger::Broadcast("tide", 5, true);
  EXPECT_EQ(heard, Words{"5 true"});

  Messenger::AddListener<Mood>("sea", [&](Mood) { heard.push_back("mood"); });
  // Values are matched by type without conversion: 1 does not arrive as Mood::Rough although both
  // have the same number. A literal such as "ahoy" does reach a std::string listener.
  Messenger::Broadcast("sea", 1);
  Messenger::Broadcast("sea", Mood::Rough);
  Messenger::AddListener<std::string>("call", [&](const std::string& word) { heard.push_back(word); });
  Messenger::Broadcast("call", "ahoy");
  EXPECT_EQ(heard, (Words{"5 true", "mood", "ahoy"}));
}

TEST_F(AppTest, ABroadcastCallsThoseWhoWereThereWhenItBegan) {
  // The action captures itself by reference because it has to name itself for its removal. The
  // running broadcast keeps its old set of listeners: "always" is still called, and "new" waits
  // for the second broadcast.
  engine::Action<> once = [&] {
    heard.push_back("once");
    Messenger::RemoveListener("tide", once);
    Messenger::AddListener("tide", [&] { heard.push_back("new"); });
  };
  Messenger::AddListener("tide", once);
  Messenger::AddListener("tide", [&] { heard.push_back("always"); });
  Messenger::Broadcast("tide");
  EXPECT_EQ(std::exchange(heard, {}), (Words{"once", "always"}));
  Messenger::Broadcast("tide");
  EXPECT_EQ(heard, (Words{"always", "new"}));
}

TEST_F(AppTest, AnEventIsFreeAgainWhenItsLastListenerLeaves) {
  engine::Action<> twice = [&] { heard.push_back("tide"); };
  Messenger::AddListener("tide", twice);
  Messenger::AddListener("tide", twice);
  // An action added twice is held twice, and one removal takes away one of them.
  Messenger::RemoveListener("tide", twice);
  Messenger::Broadcast("tide");
  EXPECT_EQ(heard, Words{"tide"});
  Messenger::RemoveListener("tide", twice);
  EXPECT_NO_THROW(Messenger::AddListener<int>("tide", [](int) {}));
}

TEST_F(AppTest, ASingletonIsBuiltOnceHoweverManyAskAtOnce) {
  // The counter is static and outlives a single test, so it starts from 0 here.
  Lighthouse::built = 0;
  {
    std::vector<std::jthread> ships;
    for (int i = 0; i < 4; ++i) ships.emplace_back([] { Lighthouse::Instance(); });
  }
  EXPECT_EQ(Lighthouse::built, 1);
  Resets::Run();
  Lighthouse::Instance();
  EXPECT_EQ(Lighthouse::built, 2);
}

TEST_F(AppTest, AComponentSingletonIsFoundOrMade) {
  Harbour& found = Object::Make("bay").Add<Harbour>();
  EXPECT_EQ(&Harbour::Instance(), &found);
  found.Owner().Destroy();
  Harbour& made = Harbour::Instance();
  EXPECT_EQ(made.Owner().Name(), "Harbour");
  EXPECT_EQ(made.Owner().HomeScene(), &engine::World::Kept());

  made.Owner().Destroy();
  engine::Ref<Object> first = Object::Make("one"), second = Object::Make("two");
  first->Add<Harbour>();
  // With two candidates Instance picks neither: both are destroyed, which empties the Refs, and a
  // new object named after the type is made.
  second->Add<Harbour>();
  EXPECT_EQ(Harbour::Instance().Owner().Name(), "Harbour");
  EXPECT_FALSE(first || second);

  Harbour& chosen = Object::Make("three").Add<Harbour>();
  Harbour::SetInstance(chosen);
  EXPECT_EQ(&Harbour::Instance(), &chosen);
}

TEST_F(AppTest, PooledObjectsComeBackInOrderUnlessTheyDied) {
  ObjectPool pool;
  ObjectPool::DefaultParent = Object::Make("scene");
  pool.CreateObject(&shell, 2);
  Object* first = pool.Get();
  Object* second = pool.Get();
  EXPECT_TRUE(first->IsVisible());
  EXPECT_EQ(first->Parent()->Name(), "scene");
  pool.Put(second);
  pool.Put(first);
  EXPECT_FALSE(second->IsVisible());
  // This object dies while it lies in the pool. Get passes over it, and once nothing alive is left
  // it still returns an object.
  second->Destroy();
  EXPECT_EQ(pool.Get(), first);
  EXPECT_NE(pool.Get(), nullptr);
}

TEST_F(AppTest, TheLastResultsAndTheirAverage) {
  FixedSizeList list(3);
  EXPECT_EQ(list.GetAverage(), 0);
  for (int value : {1, 2, 3, 4}) list.Add(value);
  EXPECT_EQ(list.Values(), (std::vector{2, 3, 4}));
  // 2 + 3 - 9 is -4; the whole-number average cuts -4 / 3 towards zero and gives -1.
  list.ChangeLastValue(-9);
  EXPECT_EQ(list.GetAverage(), -1);
  EXPECT_DOUBLE_EQ(list.GetAverageDouble(), -4.0 / 3);
  // The list is now 3 and -9, but the JSON holds the averages as they were last asked for, from
  // before the shortening.
  list.ChangeMaxSize(2);
  EXPECT_EQ(engine::ToJson(list).Text(),
            R"({"_list":[3,-9],"_averageDouble":-1.3333333333333333,"_maxSize":2,"_average":-1})");
  auto read = engine::FromJson<FixedSizeList>(engine::Json::Parse(R"({"_list":[2147483647,1]})"));
  EXPECT_EQ(read.MaxSize(), 7);
  EXPECT_THROW(read.Sum(), std::overflow_error);
}
