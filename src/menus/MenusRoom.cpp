#include "menus/MenusRoom.h"

#include "menus/result/GameOverDialog.h"
#include "menus/result/SecondChanceDialog.h"
#include "menus/score/BestScoreDetailsDialog.h"
#include "menus/score/BestScoreEffect.h"
#include "menus/score/BestScoreTargetDialog.h"
#include "menus/score/NewScoreGroup.h"
#include "menus/settings/SettingsDialog.h"
#include "scene/Kinds.h"

namespace game {

using engine::ComponentKind;

void MenusRoom::Open() {
  ComponentKind::Add<BestScoreDetailsDialog>("BestScoreDetailsDialog");
  ComponentKind::Add<BestScoreEffect>("BestScoreEffect");
  ComponentKind::Add<BestScoreTargetDialog>("BestScoreTargetDialog");
  ComponentKind::Add<BestScoreTitle>("BestScoreTitle");
  ComponentKind::Add<GameOverDialog>("GameOverDialog");
  ComponentKind::Add<LevelProgress>("LevelProgress");
  ComponentKind::Add<NewScoreGroup>("NewScoreGroup");
  ComponentKind::Add<SecondChanceDialog>("SecondChanceDialog");
  ComponentKind::Add<SettingsDialog>("SettingsDialog");
  ComponentKind::Add<SwitchLine>("SwitchLine");
}

}  // namespace game
