#include "menus/journey/JourneyPages.h"

#include "menus/journey/JourneyDialogs.h"
#include "menus/journey/JourneyGuide.h"
#include "menus/journey/JourneyHeader.h"
#include "menus/journey/JourneyMapDialog.h"
#include "menus/journey/JourneySettlementDialog.h"
#include "menus/journey/JourneyShortcut.h"
#include "menus/journey/ThemeItem.h"
#include "menus/level/LevelOverDialog.h"
#include "menus/level/LevelStartDialog.h"
#include "services/dialogs/DialogController.h"

namespace game {

void JourneyPages::Open() {
  engine::ComponentKind::Add<CoastLook, JourneyHeader, JourneyMap, JourneyShortcut, LevelTarget, MapPoint,
                             SlidleHeader, ThemeItem>();
  DialogController::Add<LevelStartDialog>("LevelStartDialog");
  DialogController::Add<LevelOverDialog>("LevelOverDialog");
  DialogController::Add<JourneyMapDialog>("JourneyMapDialog");
  DialogController::Add<JourneySettlementDialog>("JourneySettlementDialog");
  DialogController::Add<JourneyOpenDialog>("JourneyOpenDialog");
  DialogController::Add<JourneyIntroDialog>("JourneyIntroDialog");
  DialogController::Add<JourneyGuide>("JourneyGuideDialog");
  DialogController::Add<GiftDialog>("GiftDescriptionDialog");
  DialogController::Add<GiftDialog>("JourneyGiftDialog");
}

}  // namespace game
