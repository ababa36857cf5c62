#include "ToolshedRoom.h"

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
#include "utility/async/AnimatorAwaiters.h"

namespace game {

void ToolshedRoom::Open() {
  OVF::AutoSaveManager::Instance();
  engine::ComponentKind::Add<OVF::LongPressEvent, Utility::AnimatorStateEnterAwaiter,
                             Utility::AnimatorStateExitAwaiter>();
  engine::ComponentKind::Add<OVF::AddressableAssetGroup, OVF::FPSShow, OVF::GridGroup, OVF::PopupDialog,
                             OVF::PopupInfo, OVF::PopupPanel, OVF::TemplateAssetGroup, OVF::TutorScreen,
                             OVF::UIArea>();
}

}  // namespace game
