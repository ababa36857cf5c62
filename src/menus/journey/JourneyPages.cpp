#include "menus/journey/JourneyPages.h"

#include <string>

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
  DialogController::Add<JourneyGuide>("JourneyGuideDialog");
  const std::string downloads = "Assets/AssetBundleGroup/", journey = "Journey/Common/Resource/Prefabs/";
  DialogController::Add<JourneyMapDialog>(downloads + journey + "JourneyMapDialog.prefab");
  DialogController::Add<JourneySettlementDialog>(downloads + journey + "JourneySettlementDialog.prefab");
  DialogController::Add<JourneyOpenDialog>(downloads + journey + "JourneyOpenDialog.prefab");
  DialogController::Add<JourneyIntroDialog>(downloads + journey + "JourneyIntroDialog.prefab");
  DialogController::Add<GiftDialog>(downloads + "Collection/Common/Prefabs/GiftDescriptionDialog.prefab");
  DialogController::Add<GiftDialog>(downloads + "MiniGame/Common/Prefab/JourneyGiftDialog.prefab");
}

}  // namespace game
