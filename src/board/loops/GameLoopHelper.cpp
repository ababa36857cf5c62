#include "board/loops/GameLoopHelper.h"

#include "board/loops/BaseGameLoop.h"
#include "state/neighbours/ToolBox.h"

namespace game {

bool GameLoopHelper::UserCanMove() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->UserCanMove();
}

bool GameLoopHelper::IsUsingTool(std::string_view toolName) {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->IsUsingTool() && (toolName.empty() || toolName == ToolBox::Get().UsingToolName());
}

bool GameLoopHelper::RecordCanPlay() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  return loop && loop->RecordCanPlay();
}

}  // namespace game
