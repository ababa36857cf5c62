#include <gtest/gtest.h>

#include <algorithm>

#include "app/Resets.h"
#include "base/Log.h"
#include "buses/Announce.h"
#include "buses/CommandQueue.h"
#include "buses/Request.h"
#include "scene/World.h"

using namespace game;

namespace {

struct Clear {
  static constexpr Wire wire = EffectWire("ClearStart", "ClearEnd");
  int row = 0;
};
struct Strike {
  static constexpr Wire wire = EffectWire("StrikeStart", "ClearEnd");
  bool isLast = true;
  bool IsAnswered() const { return isLast; }
};
struct Gift {
  static constexpr Wire wire = GameWire("GiftStart", "GiftRefused", "GiftTaken");
};
struct TideTurned {
  static constexpr std::string_view event = "TideTurned";
  int height = 0;
};

// A round that asks and a screen that answers, on the real buses.
struct Buses : testing::Test {
  engine::Object& screen = engine::Object::Make("screen");
  engine::Tasks round;
  std::vector<std::string> log, answers;
  int listener = 0;

  void SetUp() override {
    listener =
        engine::Log::Listen([this](engine::LogKind, std::string_view line) { log.emplace_back(line); });
    Listen<EffectCommand>();
    Listen<GameCommand>();
  }
  void TearDown() override {
    round.StopAll();
    engine::Log::Unlisten(listener);
    Resets::Run();
  }
  template <class Names>
  void Listen() {
    CommandQueue::Register<Names>([this](const Command& command) {
      answers.push_back(command.name);
      Awaited::Arrive(Names::Channel, command);
    });
  }
  void Pass(int frames = 4) {
    for (int i = 0; i < frames; ++i) {
      engine::World::Frame(0.01);
      CommandQueue::DispatchNow();
    }
  }
  bool HasLogged(std::string_view words) const {
    return std::ranges::any_of(
        log, [&](const std::string& line) { return line.find(words) != std::string::npos; });
  }
};

}  // namespace

TEST_F(Buses, ARequestIsAnsweredWhenTheLastEffectLetsGo) {
  std::vector<engine::Answer> effects;
  On<Clear>(screen, [&](const Clear& clear, engine::Answer answer) {
    EXPECT_EQ(clear.row, 3);
    effects = {answer, answer};
  });
  int number = round.Start(Ask(Clear{3}));
  Pass();
  effects.pop_back();
  Pass();
  EXPECT_TRUE(round.IsRunning(number));
  effects.pop_back();
  Pass();
  EXPECT_FALSE(round.IsRunning(number));
  EXPECT_EQ(answers, std::vector<std::string>{"ClearEnd"});
  EXPECT_TRUE(log.empty()) << log.front();
}

TEST_F(Buses, TheNextRoundHearsNoAnswerOfTheOneBefore) {
  std::vector<engine::Answer> effects;
  On<Clear>(screen, [&](const Clear&, engine::Answer answer) { effects.push_back(std::move(answer)); });
  int abandoned = round.Start(Ask(Clear{}));
  Pass();
  round.Stop(abandoned);
  int next = round.Start(Ask(Clear{}));
  Pass();
  ASSERT_EQ(effects.size(), 2u);
  effects.erase(effects.begin());
  Pass();
  EXPECT_TRUE(round.IsRunning(next)) << "its own effect still plays";
  effects.clear();
  Pass();
  EXPECT_FALSE(round.IsRunning(next));
}

TEST_F(Buses, TheNextScreenHearsNothingOfTheRoundBefore) {
  Post(Clear{});
  engine::Clock::Advance(0.01);
  On<Clear>(screen, [](const Clear&, engine::Answer) { ADD_FAILURE() << "these rows lay on another board"; });
  Pass();
  EXPECT_FALSE(HasLogged("Nobody hears"));
}

TEST_F(Buses, AFailingScreenCostsTheEffectOnly) {
  On<Clear>(screen, [](const Clear&, engine::Answer) { throw std::runtime_error("no such picture"); });
  int number = round.Start(Ask(Clear{}));
  Pass();
  EXPECT_FALSE(round.IsRunning(number));
  EXPECT_TRUE(HasLogged("no such picture"));
}

TEST_F(Buses, ARequestThatNobodyHearsIsNamedAndAnswered) {
  int number = round.Start(Ask(Clear{}));
  Pass();
  EXPECT_FALSE(round.IsRunning(number));
  EXPECT_TRUE(HasLogged("Nobody hears \"ClearStart\""));
}

TEST_F(Buses, AWrongLoadAndALostAnswerAreNamed) {
  On<Clear>(screen, [](const Clear&, engine::Answer) { FAIL() << "it isn't a Clear"; });
  MessageQueue::Post<EffectMessage>("ClearStart", std::string("row 3"));
  CommandQueue::Send<EffectCommand>("ClearEnd");
  Pass();
  EXPECT_TRUE(HasLogged("\"ClearStart\" carries something else than"));
  EXPECT_TRUE(HasLogged("Nobody awaits \"ClearEnd\""));
}

TEST_F(Buses, OfSeveralStrikesOnlyTheLastIsAnswered) {
  On<Strike>(screen, [](const Strike&, engine::Answer) {});
  Awaited end(Strike::wire);
  Post(Strike{false});
  Post(Strike{false});
  Pass();
  EXPECT_TRUE(answers.empty());
  Post(Strike{true});
  Pass();
  EXPECT_EQ(answers, std::vector<std::string>{"ClearEnd"});
}

TEST_F(Buses, AnOfferIsRefusedUnlessSomebodySaysYes) {
  bool isTaken = false, says = true;
  On<Gift>(screen, [&](const Gift&, Choice choice) {
    if (says) choice.Yes();
  });
  auto propose = [](bool& isTaken) -> engine::Task<> { isTaken = co_await Propose(Gift{}); };
  round.Start(propose(isTaken));
  Pass();
  EXPECT_TRUE(isTaken);
  says = false;
  round.Start(propose(isTaken));
  Pass();
  EXPECT_FALSE(isTaken);
  EXPECT_EQ(answers, (std::vector<std::string>{"GiftTaken", "GiftRefused"}));
}

TEST_F(Buses, AnAnnouncementIsHeardAtOnceByAllWhoStillLive) {
  engine::Object& boat = engine::Object::Make("boat");
  std::vector<std::string> heard;
  On<TideTurned>(screen, [&](const TideTurned& tide) {
    heard.push_back("screen " + std::to_string(tide.height));
    boat.Destroy();
  });
  On<TideTurned>(boat, [&] { heard.emplace_back("boat"); });
  On<TideTurned>([&](const TideTurned&) { heard.emplace_back("always"); });
  Announce(TideTurned{3});
  EXPECT_EQ(heard, (std::vector<std::string>{"screen 3", "always"}));
}
