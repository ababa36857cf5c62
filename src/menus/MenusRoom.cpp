#include "menus/MenusRoom.h"

#include "menus/home/HomePage.h"
#include "menus/result/GameOverDialog.h"
#include "menus/result/SecondChanceDialog.h"
#include "menus/score/BestScoreDetailsDialog.h"
#include "menus/score/BestScoreEffect.h"
#include "menus/score/BestScoreTargetDialog.h"
#include "menus/score/NewScoreGroup.h"
#include "menus/settings/SettingsDialog.h"
#include "services/dialogs/DialogController.h"

namespace game {

void MenusRoom::Open() {
  engine::ComponentKind::Add<BestScoreTitle, DailyCard, HomeGuide, JourneyCard, LevelProgress, MiniGamesCard,
                             NewScoreGroup, SwitchLine>();
  DialogController::Add<BestScoreDetailsDialog>("Assets/BestScore/Prefab/BestScoreDetailsDialog.prefab");
  DialogController::Add<BestScoreEffect>("Assets/BestScore/Prefab/BestScoreEffect.prefab");
  DialogController::Add<BestScoreTargetDialog>("Assets/BestScore/Prefab/BestScoreTarget.prefab");
  DialogController::Add<GameOverDialog>("Prefabs_Scene3/GameOverDialog");
  DialogController::Add<HomePage>("HomePage");
  DialogController::Add<SecondChanceDialog>("SecondChanceDialog");
  DialogController::Add<SettingsDialog>("Prefabs_Scene3/SettingsDialog");
}

}  // namespace game
