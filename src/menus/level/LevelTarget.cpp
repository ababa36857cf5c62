#include "menus/level/LevelTarget.h"

#include "app/Tools.h"
#include "buses/Announce.h"
#include "modes/Announcements.h"
#include "motion/Animator.h"
#include "scene/Object.h"
#include "screen/effects/EffectController.h"
#include "screen/effects/FlyingLights.h"
#include "state/GameGlobals.h"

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
  constexpr float flightSeconds = 0.7f;
  auto effects = GameGlobals::CurEffectController<EffectController>();
  if (!effects || rows.empty()) return text->Say(words);
  const Object& board = *effects->effGroup;
  for (Vec2 row : rows) {
    Vec2 middleOfRow{0, board.FromScreen(row).y};
    Path way = Path::Straight({middleOfRow, board.FromScreen(Owner().ScreenPosition())});
    effects->Get<FlyingLights>().Send(way, flightSeconds, [label = text, words] {
      if (label) label->Say(words);
    });
  }
}

}  // namespace game
