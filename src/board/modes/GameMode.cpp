#include "board/modes/GameMode.h"

#include "board/loops/GameLoop.h"
#include "board/modes/ClassicRound.h"
#include "board/round/BlockModelManager.h"
#include "board/round/IceStoneBlocksManager.h"
#include "board/rows/ReadyBlocksManager.h"
#include "host/topics/VantorConfig.h"
#include "scene/Object.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"

namespace game {

namespace {

void AddTo(std::string_view key, int more) {
  ManagerLocalData::SetIntData(key, ManagerLocalData::GetIntData(key) + more);
}

}  // namespace

GameMode& GameMode::Current() {
  static ClassicRound classic;
  auto mode = dynamic_cast<GameMode*>(_current);
  return mode ? *mode : classic;
}

void GameMode::AddLoop(engine::Object& screen) const { screen.Add<GameLoop>(); }

SecondChanceStrategy GameMode::SecondChance() const {
  return *VantorConfig::Instance().SecondChanceStrategy();
}

void GameMode::CountSlide() const { ++GameGlobals::CurGameStatus.SlideNumber; }

void GameMode::CountRows(int rows) const {
  GameGlobals::CurGameStatus.RemoveNumber += rows;
  AddTo(ManagerLocalData::TOTAL_ELIMINATE_LINES, rows);
  AddTo(ManagerLocalData::CYCLE_TOTAL_ELIMINATE_LINES, rows);
}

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
