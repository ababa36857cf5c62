#include <gtest/gtest.h>

#include <algorithm>

#include "app/Resets.h"
#include "base/Clock.h"
#include "board/BoardModel.h"
#include "board/headless/AutoPlayer.h"
#include "board/headless/HeadlessGame.h"
#include "board/rows/ReadyBlocksManager.h"
#include "host/LocalHost.h"
#include "state/ManagerLocalData.h"
#include "strategy/StrategyRoom.h"

using namespace game;

// Rows that refill a low stack come by themselves. If they fit too well they clear each other, and the game
// plays on its own for many seconds.
TEST(Pace, ThePlayerHasHisTurnAgainSoon) {
  constexpr double patience = 3;
  constexpr int rounds = 20, slidesPerRound = 60;
  int slides = 0, waits = 0;
  double longest = 0;
  for (uint64_t seed = 1; seed <= rounds; ++seed) {
    HeadlessGame::Install("content", seed);
    ManagerLocalData::SetInt("IS_MOVIE_MODE_SHOWED", 1);
    LocalHost phone = LocalHost::FromFile("content/host/settings.json");
    Host::Use(&phone);
    StrategyRoom::Open();
    HeadlessGame::Start();
    for (int slide = 0; slide < slidesPerRound && !HeadlessGame::IsRoundOver(); ++slide) {
      const std::vector<Row>& ready = ReadyBlocksManager::Instance().GetReadyBlocksData();
      Move move = AutoPlayer::Choose(AutoPlayer::Kind::Careful, BoardModel::GetBoard(),
                                     ready.empty() ? Row() : ready.front());
      double before = engine::Clock::Game();
      if (!HeadlessGame::Slide(move)) break;
      double passed = engine::Clock::Game() - before;
      longest = std::max(longest, passed);
      waits += passed > patience;
      ++slides;
    }
    Resets::Run();
    Host::Use(nullptr);
  }
  EXPECT_LT(waits, slides / 25) << slides << " slides, the longest took " << longest << " s";
}
