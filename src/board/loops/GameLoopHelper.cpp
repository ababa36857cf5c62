#include "board/loops/GameLoopHelper.h"

#include "board/loops/BaseGameLoop.h"
#include "board/neighbours/ToolBox.h"
#include "state/GameGlobals.h"

namespace game {

bool GameLoopHelper::UserCanMove() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->UserCanMove();
}

bool GameLoopHelper::IsUsingTool(std::string_view toolName) {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->IsUsingTool() && (toolName.empty() || toolName == ToolBox::Get().UsingToolName());
}

bool GameLoopHelper::IsDieStatus() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return !GameGlobals::IsMainGameScene() || (loop && loop->IsDieStatus());
}

bool GameLoopHelper::RecordCanPlay() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->RecordCanPlay();
}

}  // namespace game
