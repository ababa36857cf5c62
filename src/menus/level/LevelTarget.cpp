#include "menus/level/LevelTarget.h"

#include "app/Messenger.h"
#include "app/Tools.h"
#include "motion/Animator.h"
#include "scene/Object.h"

namespace game {

void LevelTarget::Created() {
  Messenger::AddListener<int, std::vector<int>>("ChangeLevelScore", {this, &LevelTarget::ShowScore});
  Messenger::AddListener<int, std::vector<int>>("ChangeLevelLines", {this, &LevelTarget::ShowRows});
}

void LevelTarget::ShowScore(const int& missing, const std::vector<int>&) {
  text->SayWords("140029", {{"0", Tools::NumToStandard(missing)}});
}
void LevelTarget::ShowRows(const int& missing, const std::vector<int>&) {
  text->SayWords("140028", {{"0", std::to_string(missing)}});
}

void LevelTarget::Appear() {
  Owner().Show();
  Owner().Part<engine::Animator>().Play("TargetShow");
}

}  // namespace game
