#include "screen/guide/GuideRoom.h"

#include "scene/Kinds.h"
#include "screen/guide/AdventureGuideEff.h"
#include "screen/guide/BoardGuide.h"
#include "screen/guide/GuideEff.h"
#include "screen/guide/ToolGuide.h"
#include "screen/guide/scripts/TutorialScriptFactory.h"

namespace game {

void GuideRoom::Open() {
  TutorialScriptFactory::Open();
  engine::ComponentKind::Add<AdventureGuideEff>("AdventureGuideEff");
  engine::ComponentKind::Add<BoardGuide>("BoardGuide");
  engine::ComponentKind::Add<GuideEff>("GuideEff");
  engine::ComponentKind::Add<GuideText>("GuideText");
  engine::ComponentKind::Add<GuideVeil>("GuideVeil");
  engine::ComponentKind::Add<SlidePointer>("SlidePointer");
  engine::ComponentKind::Add<ToolGuide>("ToolGuide");
}

}  // namespace game
