#include "screen/ScreenRoom.h"

#include "scene/Kinds.h"
#include "screen/animation/GameOverDogGroup.h"
#include "screen/animation/ImageShineCommon.h"
#include "screen/animation/RGBController.h"
#include "screen/animation/SkeletalAnimationPlayer.h"
#include "screen/animation/Treasure.h"
#include "screen/animation/UIAnimation.h"
#include "screen/board/BlockItem.h"
#include "screen/board/DragLights.h"
#include "screen/board/GamePlayDialog.h"
#include "screen/board/LongBlockRescue.h"
#include "screen/board/ReadyGroup.h"
#include "screen/board/UIAcceptor.h"
#include "screen/debug/BlockHintInfo.h"
#include "screen/debug/TestGroupScript.h"
#include "screen/debug/WeaponTestScript.h"
#include "screen/decor/Backdrop.h"
#include "screen/decor/BgGroupEff.h"
#include "screen/decor/IceTip.h"
#include "screen/decor/Man.h"
#include "screen/decor/MeteorGroup.h"
#include "screen/decor/MeteorGroup3.h"
#include "screen/decor/MoonGroup.h"
#include "screen/effects/DigitRow.h"
#include "screen/effects/EffectController.h"
#include "screen/guide/GuideRoom.h"
#include "screen/start/SceneInit.h"

namespace game {

using engine::ComponentKind;

void ScreenRoom::Open() {
  GuideRoom::Open();
  ComponentKind::Add<Backdrop, BgGroupEff, BlockHintInfo, BlockItem, DigitRow, DragLights, EffectController,
                     GamePlayDialog, GameOverDogGroup, IceTip, ImageShineCommon, LongBlockRescue, Man,
                     MeteorGroup3, MeteorGroup, MoonGroup, RGBController, ReadyGroup, SceneInit,
                     SkeletalAnimationPlayer, TestGroupScript, Treasure, UIAcceptor, UIAnimation,
                     WeaponTestScript>();
}

}  // namespace game
