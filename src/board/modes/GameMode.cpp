#include "board/modes/GameMode.h"

#include "board/loops/GameLoop.h"
#include "board/modes/ClassicRound.h"
#include "board/round/BlockModelManager.h"
#include "board/round/IceStoneBlocksManager.h"
#include "board/rows/ReadyBlocksManager.h"
#include "host/beans/Growth.h"
#include "host/topics/VantorConfig.h"
#include "scene/Object.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/player/MiniGameProgress.h"

namespace game {

GameMode& GameMode::Current() {
  static ClassicRound classic;
  auto mode = dynamic_cast<GameMode*>(_current);
  return mode ? *mode : classic;
}

void GameMode::AddLoop(engine::Object& screen) const { screen.Add<GameLoop>(); }

SecondChanceStrategy GameMode::SecondChance() const {
  return *VantorConfig::Instance().SecondChanceStrategy();
}

void GameMode::CountSlide() const { ++GameGlobals::Round.slides; }

void GameMode::CountRows(int rows) const {
  GameGlobals::Round.clearedRows += rows;
  MiniGameProgress::AddClearedRows(rows);
}

int GameMode::Theme() const { return PlayerProfile::BackgroundId(); }

Row GameMode::TakeRow() const { return ReadyBlocksManager::Instance().TakeNext(); }

void GameMode::PrepareRow() const {
  if (!ReadyBlocksManager::Instance().IsFitReadyRow()) BlockModelManager::Instance().GenerateNextBlock();
}

float GameMode::SideGapRate() const {
  VantorConfig& config = VantorConfig::Instance();
  if (!config.GetGrowthStategySwitch()) return 0;
  return config.GrowthLevelConfigTable().default_difficulty_config.side_blank_rate;
}

engine::Task<> GameMode::Freeze() const { return IceStoneBlocksManager::Instance().GenerateIceStoneBlocks(); }

}  // namespace game
