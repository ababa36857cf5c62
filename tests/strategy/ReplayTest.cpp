#include <fmt/format.h>
#include <gtest/gtest.h>

#include "app/Resets.h"
#include "assets/Files.h"
#include "base/Random.h"
#include "board/Picture.h"
#include "board/Requests.h"
#include "board/clears/BoardClears.h"
#include "board/headless/HeadlessGame.h"
#include "board/headless/HeadlessScreen.h"
#include "board/model/CurrentBoard.h"
#include "board/model/PlayedRound.h"
#include "board/neighbours/Tutorial.h"
#include "board/round/RecordPlace.h"
#include "board/rules/BoardSimulator.h"
#include "buses/CommandQueue.h"
#include "buses/MessageQueue.h"
#include "device/Preferences.h"
#include "host/LocalHost.h"
#include "scene/World.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "strategy/StrategyRoom.h"
#include "strategy/record/RecordKeeper.h"
#include "strategy/record/RecordPlayer.h"

using namespace game;

namespace {

// What a round looked like before each of its slides, and at the end.
using Film = std::map<int, std::pair<Board, int>>;

// Clears what it sees, else pushes anything.
Move ChooseMove(engine::Random& player) {
  if (std::optional<Move> hint = BoardSimulator::FindHint(CurrentBoard::GetBoard())) return *hint;
  std::vector<Move> slides = rules::AllSlides(CurrentBoard::GetBoard());
  return player.Pick(slides);
}

struct Videos : Ads {
  bool IsVideoReady() override { return true; }
};

class Replay : public testing::Test {
 protected:
  Videos videos;
  Tutorial* guide = nullptr;
  LocalHost phone = LocalHost::FromFile("content/host/settings.json");
  Film film;

  // Special blocks come thick and fast.
  void SetUp() override {
    phone.Set("Application.RecordStrategy", R"({"record_switch":"on"})");
    phone.Set("topic-8dkv1wgs3/distribution", R"({"count_per_length":50,"distribution":[[1]]})");
    phone.Set("topic-8fu9e8567/ice_block_feature_strategy", R"({"first_ice_block_score_ratio":0.01})");
    phone.Set("topic-8dkv1wgs3/special_block_ratio",
              R"({"show_gold_when_ad_received":0,"split_gold_rainbow_distribution":[50,50,0]})");
  }
  void TearDown() override {
    Resets::Run();
    Host::Use(nullptr);
    Ads::Register(nullptr);
    engine::Preferences::DeleteAll();
  }

  // A player who knows the game: the demonstration isn't recorded, and a new player gets no second chance.
  void Install(uint64_t seed) {
    HeadlessGame::Install("content", seed);
    for (auto [key, value] : std::map<const char*, int>{
             {"IS_MOVIE_MODE_SHOWED", 1}, {"TOTAL_ROUND", 3}, {"SCORE_BEST", 20000}, {"SCORE_CUR", 0}})
      ManagerLocalData::SetInt(key, value);
  }
  void Open(std::vector<RecordBlocksData> replayed = {}) {
    Resets::Run();
    Host::Use(&phone);
    Ads::Register(&videos);
    Tutorial::Register(guide);
    StrategyRoom::Open();
    GameGlobals::IsReplaying = !replayed.empty();
    RecordPlayer::Instance().Play(std::move(replayed));
    film.clear();
    HeadlessGame::Start();
    HeadlessGame::Screen().takesSecondChance = true;
    Watch();
  }
  void Watch() {
    if (HeadlessGame::IsIdle() || HeadlessGame::IsRoundOver())
      film[GameGlobals::SlideStep] = {CurrentBoard::GetBoard(), PlayerProfile::CurScore()};
  }
  void Think(double seconds) {
    for (; seconds > 0; seconds -= engine::World::longestFrame) {
      engine::World::Frame(engine::World::longestFrame);
      Watch();
    }
  }
  void PlaySlides(int slides, engine::Random& player) {
    while (!HeadlessGame::IsRoundOver() && slides-- > 0) {
      HeadlessGame::Slide(ChooseMove(player));
      Watch();
      Think(player.Int(0, 1));
    }
  }
  // Plays the record and compares it with what was seen when it was made.
  void ExpectTheSameAgain(uint64_t seed) {
    Film seen = film;
    RecordBlocksData record = RecordKeeper::Instance().GetRecord();
    Install(seed + 100);
    Open({record});
    int last = seen.rbegin()->first;
    for (int seconds = 0; seconds < 500 && !film.contains(last); ++seconds) Think(1);
    Think(20);
    for (auto& [step, moment] : seen) {
      auto& [board, score] = moment;
      ASSERT_TRUE(film.contains(step)) << "round " << seed << " ends before slide " << step << " of " << last;
      ASSERT_EQ(Drawn(film[step].first), Drawn(board)) << "round " << seed << ", slide " << step;
      ASSERT_EQ(film[step].first, board) << "round " << seed << ", slide " << step << ": colours";
      ASSERT_EQ(film[step].second, score) << "round " << seed << ", slide " << step;
    }
  }
};

}  // namespace

TEST_F(Replay, ShowsTheSameBoardsAndScoresAgain) {
  RoundStatus met;  // all kinds of chance must have had their turn
  for (uint64_t seed = 1; seed <= 3; ++seed) {
    phone.Set("topic-8w727xysx/settings",
              fmt::format(R"({{"switch":{},"available_round":[1,-1]}})", seed % 2 == 0));
    Install(seed);
    Open();
    engine::Random player(seed);
    PlaySlides(80, player);
    const RoundStatus& round = GameGlobals::Round;
    met.specials.bronzeUsed += round.specials.bronzeUsed;
    met.specials.goldCleared += round.specials.goldCleared;
    met.secondChance.used += round.secondChance.used;
    met.specials.iceMade += round.specials.iceMade;
    ExpectTheSameAgain(seed);
  }
  EXPECT_GT(met.specials.bronzeUsed, 0);
  EXPECT_GT(met.specials.goldCleared, 0);
  EXPECT_GT(met.specials.iceMade, 0);
  EXPECT_GT(met.secondChance.used, 0);
}

TEST_F(Replay, ShowsARoundThatWentOnAfterARestart) {
  Install(5);
  Open();
  engine::Random player(5);
  PlaySlides(15, player);
  Open();
  ASSERT_EQ(RecordPlace::PartNumber(), 1);
  PlaySlides(30, player);
  ExpectTheSameAgain(5);
}

// What the tool did isn't shown, but everything after it is.
TEST_F(Replay, GoesOnAfterATool) {
  Install(7);
  Open();
  engine::Random player(7);
  PlaySlides(12, player);
  CommandQueue::Send<GameCommand>(GameCommand::UseToolStart);
  Think(0.1);
  BoardClears::ClearTopRow(PlayedRound::Current());
  Post(StrikeBlock{});
  HeadlessGame::PassUntil(&HeadlessGame::IsIdle);
  film.clear();
  Watch();
  PlaySlides(25, player);
  ExpectTheSameAgain(7);
}

TEST_F(Replay, BeginsWhereTheGuideEnds) {
  struct Lesson : Tutorial {
    bool IsLastStep(int) override { return GameGlobals::Round.slides >= 3; }
    int TargetRowsForStep(int) override { return 3; }
  } lesson;
  guide = &lesson;
  Install(6);
  ManagerLocalData::ClearData("GUIDE");
  Open();
  PlayerProfile::SetCurScore(2000);  // from here on the stack is kept higher than in the lesson
  engine::Random player(6);
  PlaySlides(3, player);
  Think(1);
  ASSERT_FALSE(PlayerProfile::IsInGuide());
  ASSERT_EQ(GameGlobals::SlideStep, 0);
  PlaySlides(20, player);
  ExpectTheSameAgain(6);
}
