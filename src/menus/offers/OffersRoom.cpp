#include "menus/offers/OffersRoom.h"

#include "menus/offers/DangerStrip.h"
#include "menus/offers/GoldDialog.h"
#include "menus/offers/LongBlockBadge.h"
#include "menus/offers/VideoSign.h"
#include "menus/tools/ChestButton.h"
#include "menus/tools/ToolCard.h"
#include "menus/tools/ToolDialog.h"
#include "services/dialogs/DialogController.h"

namespace game {

void OffersRoom::Open() {
  engine::ComponentKind::Add<ChestButton, LongBlockBadge, ToolCard, VideoSign>();
  DialogController::Add<DangerStrip>("Prefabs_Scene3/B43221Dialog", "B43221Dialog");
  DialogController::Add<GoldDialog>("Prefabs_Scene3/SpecialGoldDialog");
  DialogController::Add<GoldDialog>("Prefabs_Scene3/SecondSpecialGoldDialog1");
  DialogController::Add<GoldDialog>("Prefabs_Scene3/SecondSpecialGoldDialog2");
  DialogController::Add<ToolDialog>("TimeLimitedRewardDialog");
}

}  // namespace game
