#include <gtest/gtest.h>

#include <algorithm>

#include "app/Resets.h"
#include "board/headless/AutoPlayer.h"
#include "board/headless/HeadlessGame.h"
#include "board/model/CurrentBoard.h"
#include "board/rows/WaitingRows.h"
#include "host/LocalHost.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "strategy/StrategyRoom.h"

using namespace game;

// Rows that refill a low stack come by themselves. If they fit too well they clear each other, the next ones
// come, and the game plays on its own for many seconds.
TEST(Pace, ThePlayerHasHisTurnAgainSoon) {
  constexpr int manyRows = 7, rounds = 20, slidesPerRound = 60;
  int slides = 0, waits = 0, most = 0;
  for (uint64_t seed = 1; seed <= rounds; ++seed) {
    HeadlessGame::Install("content", seed);
    ManagerLocalData::SetInt("IS_MOVIE_MODE_SHOWED", 1);
    LocalHost phone = LocalHost::FromFile("content/host/settings.json");
    Host::Use(&phone);
    StrategyRoom::Open();
    HeadlessGame::Start();
    for (int slide = 0; slide < slidesPerRound && !HeadlessGame::IsRoundOver(); ++slide) {
      const std::vector<Row>& ready = WaitingRows::Instance().Rows();
      Move move = AutoPlayer::Choose(AutoPlayer::Kind::Careful, CurrentBoard::GetBoard(),
                                     ready.empty() ? Row() : ready.front());
      int before = GameGlobals::Round.risenRows;
      if (!HeadlessGame::Slide(move)) break;
      int rows = GameGlobals::Round.risenRows - before;
      most = std::max(most, rows);
      waits += rows >= manyRows;
      ++slides;
    }
    Resets::Run();
    Host::Use(nullptr);
  }
  EXPECT_LT(waits, slides / 100) << slides << " slides, after one of them " << most << " rows rose";
}
