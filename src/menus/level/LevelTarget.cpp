#include "menus/level/LevelTarget.h"

#include "app/Tools.h"
#include "buses/Announce.h"
#include "modes/Announcements.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "scene/Object.h"

namespace game {

using namespace engine;

void LevelTarget::Created() {
  On<ScoreMissing>(Owner(), [this](const ScoreMissing& missing) { ShowScore(missing.points); });
  On<RowsMissing>(Owner(), [this](const RowsMissing& missing) { ShowRows(missing.rows); });
}

void LevelTarget::ShowScore(int missing) { text->SayWords("140029", {{"0", Tools::NumToStandard(missing)}}); }
void LevelTarget::ShowRows(int missing) { text->SayWords("140028", {{"0", std::to_string(missing)}}); }

void LevelTarget::Appear() {
  Owner().Show();
  Owner().Part<Animator>().Play("TargetShow");
}

void LevelTarget::SayWhenLanded(const std::string& words, std::span<const Vec2> rows) {
  constexpr float flightSeconds = 0.7f, lightSeconds = 1.5f;
  if (rows.empty()) text->Say(words);
  for (Vec2 row : rows) {
    Vec2 from{0, Owner().FromScreen(row).y};
    Object* light = _lights.TakeFor(lightSeconds, Owner(), from);
    if (!light) return text->Say(words);
    Start(
        Tween::Move(*light, {}, flightSeconds).With(Ease::OutQuad).Then([this, words] { text->Say(words); }));
  }
}

}  // namespace game
