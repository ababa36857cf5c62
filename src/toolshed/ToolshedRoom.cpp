#include "ToolshedRoom.h"

#include "animations/ClipPlayer.h"
#include "animations/DriftingPattern.h"
#include "animations/PictureTint.h"
#include "animations/ResultStars.h"
#include "animations/RoundBar.h"
#include "animations/RunningShine.h"
#include "animations/SkeletalAnimationPlayer.h"
#include "input/DropDown.h"
#include "input/LongPressEvent.h"
#include "layout/DayStars.h"
#include "layout/FPSShow.h"
#include "layout/GridGroup.h"
#include "layout/LocalizedStyle.h"
#include "layout/UIArea.h"
#include "pictures/WordPictures.h"
#include "pools/AssetGroups.h"
#include "popups/PopupDialog.h"
#include "popups/PopupInfo.h"
#include "scene/Kinds.h"
#include "scenes/LevelBackground.h"
#include "source/TrackerListener.h"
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
  engine::ComponentKind::Add<DayStars, LocalizedStyle, OVF::DropDown>();
  engine::ComponentKind::Add<ClipPlayer, DriftingPattern, LevelBackground, MultilingualScript, PictureTint,
                             ResultStars, RoundBar, RunningShine, SkeletalAnimationPlayer, TrackerListener>();
}

}  // namespace game
