#include "menus/level/LevelTarget.h"

#include "app/Tools.h"
#include "buses/Announce.h"
#include "modes/Announcements.h"
#include "motion/Animator.h"
#include "scene/Object.h"

namespace game {

void LevelTarget::Created() {
  On<ScoreMissing>(Owner(), [this](const ScoreMissing& missing) { ShowScore(missing.points); });
  On<RowsMissing>(Owner(), [this](const RowsMissing& missing) { ShowRows(missing.rows); });
}

void LevelTarget::ShowScore(int missing) { text->SayWords("140029", {{"0", Tools::NumToStandard(missing)}}); }
void LevelTarget::ShowRows(int missing) { text->SayWords("140028", {{"0", std::to_string(missing)}}); }

void LevelTarget::Appear() {
  Owner().Show();
  Owner().Part<engine::Animator>().Play("TargetShow");
}

}  // namespace game
