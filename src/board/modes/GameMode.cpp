#include "board/modes/GameMode.h"

#include "host/beans/Growth.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/player/MiniGameProgress.h"

namespace game {

namespace {

// No board is open: there is nothing to play, and the way leads to the classic game.
class NoBoard final : public GameMode {
  void AddLoop(engine::Object&) const override {}
  Row TakeRow(ReadyBlocksManager&) const override { return {}; }
  void PrepareRow(ReadyBlocksManager&) const override {}
  engine::Task<> Freeze(const RoundSteps&) const override { co_return; }
  bool HasHomePage() const override { return true; }
};

}  // namespace

GameMode& GameMode::Current() {
  static NoBoard nobody;
  auto mode = dynamic_cast<GameMode*>(_current);
  return mode ? *mode : nobody;
}

SecondChanceStrategy GameMode::SecondChance() const {
  return *VantorConfig::Instance().SecondChanceStrategy();
}

void GameMode::CountSlide() const { ++GameGlobals::Round.slides; }

void GameMode::CountRows(int rows) const {
  GameGlobals::Round.clearedRows += rows;
  MiniGameProgress::AddClearedRows(rows);
}

int GameMode::Theme() const { return PlayerProfile::BackgroundId(); }

float GameMode::SideGapRate() const {
  VantorConfig& config = VantorConfig::Instance();
  if (!config.GetGrowthStategySwitch()) return 0;
  return config.GrowthLevelConfigTable().default_difficulty_config.side_blank_rate;
}

}  // namespace game
