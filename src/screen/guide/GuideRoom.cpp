/*
 * Opens the factory of the lesson scripts and then registers the component types of the guide's
 * screen with the engine in a single call.
 */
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
  engine::ComponentKind::Add<AdventureGuideEff, BoardGuide, GuideEff, GuideText, GuideVeil, SlidePointer,
                             ToolGuide>();
}

}  // namespace game
