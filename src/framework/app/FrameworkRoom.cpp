#include "app/FrameworkRoom.h"

#include "input/LongPressEvent.h"
#include "layout/FPSShow.h"
#include "layout/GridGroup.h"
#include "layout/UIArea.h"
#include "pools/AssetGroups.h"
#include "popups/PopupDialog.h"
#include "popups/PopupInfo.h"
#include "scene/Kinds.h"
#include "states/TutorScreen.h"
#include "storage/AutoSaveManager.h"
#include "tasks/MainThreadTask.h"
#include "utility/async/AnimatorAwaiters.h"
#include "utility/async/AwaitAsync.h"

namespace game {

void FrameworkRoom::Open() {
  OVF::Tasks::MainThreadTask::Initialize();
  Utility::AwaitAsync::InitContext();
  OVF::AutoSaveManager::Instance();

  engine::ComponentKind::Add<OVF::LongPressEvent, Utility::AnimatorStateEnterAwaiter,
                             Utility::AnimatorStateExitAwaiter>();
  engine::ComponentKind::Add<OVF::AddressableAssetGroup, OVF::FPSShow, OVF::GridGroup, OVF::PopupDialog,
                             OVF::PopupInfo, OVF::PopupPanel, OVF::TemplateAssetGroup, OVF::TutorScreen,
                             OVF::UIArea>();
}

}  // namespace game
