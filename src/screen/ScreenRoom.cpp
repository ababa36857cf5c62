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
  ComponentKind::Add<Backdrop>("Backdrop");
  ComponentKind::Add<BgGroupEff>("BgGroupEff");
  ComponentKind::Add<BlockHintInfo>("BlockHintInfo");
  ComponentKind::Add<BlockItem>("BlockItem");
  ComponentKind::Add<DigitRow>("DigitRow");
  ComponentKind::Add<DragLights>("DragLights");
  ComponentKind::Add<EffectController>("EffectController");
  ComponentKind::Add<GamePlayDialog>("GamePlayDialog");
  ComponentKind::Add<GameOverDogGroup>("GameOverDogGroup");
  ComponentKind::Add<IceTip>("IceTip");
  ComponentKind::Add<ImageShineCommon>("ImageShineCommon");
  ComponentKind::Add<LongBlockRescue>("LongBlockRescue");
  ComponentKind::Add<Man>("Man");
  ComponentKind::Add<MeteorGroup3>("MeteorGroup3");
  ComponentKind::Add<MeteorGroup>("MeteorGroup");
  ComponentKind::Add<MoonGroup>("MoonGroup");
  ComponentKind::Add<RGBController>("RGBController");
  ComponentKind::Add<ReadyGroup>("ReadyGroup");
  ComponentKind::Add<SceneInit>("SceneInit");
  ComponentKind::Add<SkeletalAnimationPlayer>("SkeletalAnimationPlayer");
  ComponentKind::Add<Treasure>("Treasure");
  ComponentKind::Add<TestGroupScript>("TestGroupScript");
  ComponentKind::Add<UIAcceptor>("UIAcceptor");
  ComponentKind::Add<UIAnimation>("UIAnimation");
  ComponentKind::Add<WeaponTestScript>("WeaponTestScript");
}

}  // namespace game
