#include "board/modes/GameMode.h"

#include "board/round/Growth.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/player/MiniGameProgress.h"

namespace game {

namespace {

// No board is open: there is nothing to play, and the way leads to the classic game.
class NoBoard final : public GameMode {
  void AddLoop(engine::Object&) const override {}
  Row TakeRow(WaitingRows&) const override { return {}; }
  void PrepareRow(WaitingRows&) const override {}
  engine::Task<> Freeze(const RoundSteps&) const override { co_return; }
  bool HasHomePage() const override { return true; }
};

}  // namespace

GameMode& GameMode::Current() {
  static NoBoard nobody;
  auto mode = dynamic_cast<GameMode*>(_current);
  return mode ? *mode : nobody;
}

SecondChanceRules GameMode::SecondChance() const { return *secondChance; }

void GameMode::CountSlide() const { ++GameGlobals::Round.slides; }

void GameMode::CountRows(int rows) const {
  GameGlobals::Round.clearedRows += rows;
  MiniGameProgress::AddClearedRows(rows);
}

int GameMode::Theme() const { return PlayerProfile::BackgroundId(); }

float GameMode::SideGapRate() const { return growthPlan->isOn ? Growth::Setup().rows.sideGapRate : 0; }

}  // namespace game
