#include "screen/ScreenRoom.h"

#include "scene/Kinds.h"
#include "screen/board/BlockItem.h"
#include "screen/board/DragLights.h"
#include "screen/board/GamePlayDialog.h"
#include "screen/board/LongBlockRescue.h"
#include "screen/board/ReadyGroup.h"
#include "screen/board/UIAcceptor.h"
#include "screen/debug/TestGroupScript.h"
#include "screen/debug/WeaponTestScript.h"
#include "screen/decor/Backdrop.h"
#include "screen/decor/IceTip.h"
#include "screen/decor/Man.h"
#include "screen/effects/DigitRow.h"
#include "screen/effects/EffectController.h"
#include "screen/guide/GuideRoom.h"
#include "screen/start/SceneInit.h"

namespace game {

using engine::ComponentKind;

void ScreenRoom::Open() {
  GuideRoom::Open();
  ComponentKind::Add<Backdrop>("Backdrop");
  ComponentKind::Add<BlockItem>("BlockItem");
  ComponentKind::Add<DigitRow>("DigitRow");
  ComponentKind::Add<DragLights>("DragLights");
  ComponentKind::Add<EffectController>("EffectController");
  ComponentKind::Add<GamePlayDialog>("GamePlayDialog");
  ComponentKind::Add<IceTip>("IceTip");
  ComponentKind::Add<LongBlockRescue>("LongBlockRescue");
  ComponentKind::Add<Man>("Man");
  ComponentKind::Add<ReadyGroup>("ReadyGroup");
  ComponentKind::Add<SceneInit>("SceneInit");
  ComponentKind::Add<TestGroupScript>("TestGroupScript");
  ComponentKind::Add<UIAcceptor>("UIAcceptor");
  ComponentKind::Add<WeaponTestScript>("WeaponTestScript");
}

}  // namespace game
