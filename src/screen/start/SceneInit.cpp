#include "screen/start/SceneInit.h"

#include "app/pools/ObjectPool.h"
#include "board/modes/GameMode.h"
#include "board/rows/RowGeneration.h"
#include "canvas/Canvas.h"
#include "canvas/Stage.h"
#include "host/PlatformBridge.h"
#include "scene/World.h"
#include "services/audio/ManagerAudio.h"
#include "services/dialogs/ManagerDialog.h"
#include "services/dialogs/ManagerToast.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"

namespace game {

using namespace engine;

void SceneInit::Created() {
  const GameMode& mode = GameMode::Current();
  GameGlobals::SetCellSize(mode.CellSize(), 0);
  GameGlobals::RiseDuration = mode.RiseSeconds();
  ObjectPool::DefaultParent = Owner().HomeScene()->Roots().front().get();
  GameGlobals::FindPlayDialog();
  ReadRemoteConfig();

  if (auto screen = GameGlobals::PlayDialog<Component>()) {
    ManagerAudio::BeginScene(screen->Owner());
    mode.AddLoop(screen->Owner());
  }
  if (Object* dialogs = Object::Find("CanvasDialogGroup")) {
    ManagerDialog::ShowIn(*dialogs);
    ManagerToast::ShowIn(*dialogs);
    Vec2 screen = Stage::Pixels();
    LogHelper::LogFormat("DialogAdaptorScreen.height:{}    Screen.width:{}    Screen.ratio:{}", screen.y,
                         screen.x, screen.y / screen.x);
  }
  RowGeneration::FillBlankCountTable(emptyBlock1, emptyBlock2, emptyBlock3);
  if (auto canvas = Owner().Get<Canvas>(); canvas && canvas->match > 0)
    LogHelper::Log("修改适配方案，改为高适配！");  // the screen is wider than the pictures are made for
}

void SceneInit::ReadRemoteConfig() {
  if (!RowGeneration::HasScriptedRows()) {
    std::string config = PlatformBridge::getConfigMap("Application.gameConfig");
    LogHelper::Log("remoteConfig", config);
    GameGlobals::ReadGameConfig(config);
  }
  // Given up, whatever the configuration still says.
  GameGlobals::Specials.hasRainbow = GameGlobals::Specials.hasStones = false;
  GameGlobals::SpecialGoldClearTime = 0;
}

}  // namespace game
