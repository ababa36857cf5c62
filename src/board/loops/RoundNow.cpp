#include "board/loops/RoundNow.h"

#include "base/Clock.h"
#include "board/loops/BaseGameLoop.h"
#include "board/modes/GameMode.h"
#include "state/neighbours/ToolBox.h"

namespace game {

bool RoundNow::UserCanMove() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->UserCanMove();
}

engine::Task<> RoundNow::AtRest(std::function<void()> then) {
  constexpr double patience = 3;  // seconds
  for (double end = engine::Clock::Game() + patience; !UserCanMove();) {
    if (engine::Clock::Game() >= end) co_return;
    co_await engine::NextFrame();
  }
  then();
}

bool RoundNow::IsUsingTool(std::string_view toolName) {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->IsUsingTool() && (toolName.empty() || toolName == ToolBox::Get().UsingToolName());
}

bool RoundNow::IsIdle() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->IsIdle();
}

bool RoundNow::IsLost() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return !GameMode::Current().CountsForPlayer() || (loop && loop->IsLost());
}

}  // namespace game
