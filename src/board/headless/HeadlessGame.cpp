#include "board/headless/HeadlessGame.h"

#include <stdexcept>

#include "app/Resets.h"
#include "assets/Files.h"
#include "base/Random.h"
#include "board/BoardRoom.h"
#include "board/headless/HeadlessScreen.h"
#include "board/loops/BaseGameLoop.h"
#include "board/loops/InputModel.h"
#include "board/rows/RowGeneration.h"
#include "buses/CommandQueue.h"
#include "device/Preferences.h"
#include "host/HostRoom.h"
#include "host/PlatformBridge.h"
#include "scene/World.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/StateRoom.h"

using engine::World;

namespace game {

void HeadlessGame::Install(const std::filesystem::path& content, uint64_t seed) {
  Resets::Run();
  engine::Files::SetFolder(content);
  engine::Preferences::SetFolder({});
  engine::Random::Shared().Seed(seed);
  PlayerProfile::SkipGuide();
}

void HeadlessGame::Open(engine::Object& screen, const GameMode& mode) {
  HostRoom::Open();
  BoardRoom::Open();
  StateRoom::Open();
  GameGlobals::ReadGameConfig(PlatformBridge::getConfigMap("Application.gameConfig"));
  BoardRoom::LoadTables();
  RowGeneration::FillBlankCountTable(6, 3, 2);
  mode.AddLoop(screen);
  screen.Add<InputModel>();
  screen.Add<HeadlessScreen>();
  GameGlobals::FindPlayDialog();
  PassUntil([] { return IsIdle() || IsRoundOver(); });
}

void HeadlessGame::StartRound() {
  CommandQueue::Send<GameCommand>(GameCommand::GameOverRestartStart);
  PassUntil([] { return !IsRoundOver() && !IsIdle(); });
  PassUntil([] { return IsIdle() || IsRoundOver(); });
}

bool HeadlessGame::Slide(const Move& move) {
  const RoundSteps& steps = BaseGameLoop::Current()->Steps();
  int slides = steps.Slides();
  if (!Screen().Push(move)) return false;
  World::Frame(World::longestFrame);
  if (steps.Slides() == slides) return false;
  PassUntil([] { return IsIdle() || IsRoundOver(); });
  return true;
}

void HeadlessGame::PassUntil(bool (*condition)(), double longest) {
  for (double passed = 0; !condition(); passed += World::longestFrame) {
    if (passed > longest) throw std::runtime_error("the round doesn't go on");
    World::Frame(World::longestFrame);
  }
}

GamesStatus HeadlessGame::Status() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop ? loop->Status() : GamesStatus::InitStart;
}

bool HeadlessGame::IsRoundOver() { return Status() == GamesStatus::GameOverEnd || IsWon(); }

HeadlessScreen& HeadlessGame::Screen() {
  return *engine::Object::Find("GamePlayDialog")->Get<HeadlessScreen>();
}

}  // namespace game
