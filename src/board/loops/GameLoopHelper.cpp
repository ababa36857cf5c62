#include "board/loops/GameLoopHelper.h"

#include "base/Clock.h"
#include "board/loops/BaseGameLoop.h"
#include "state/neighbours/ToolBox.h"

namespace game {

bool GameLoopHelper::UserCanMove() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->UserCanMove();
}

engine::Task<> GameLoopHelper::AtRest(std::function<void()> then) {
  constexpr double patience = 3;  // seconds
  for (double end = engine::Clock::Game() + patience; !UserCanMove();) {
    if (engine::Clock::Game() >= end) co_return;
    co_await engine::NextFrame();
  }
  then();
}

bool GameLoopHelper::IsUsingTool(std::string_view toolName) {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->IsUsingTool() && (toolName.empty() || toolName == ToolBox::Get().UsingToolName());
}

bool GameLoopHelper::IsIdle() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->IsIdle();
}

}  // namespace game
