#include "screen/effects/LevelEffects.h"

#include "board/rows/RowGeneration.h"
#include "canvas/Label.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/effects/EffectStage.h"
#include "services/audio/ManagerAudio.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr Vec2 bannerPlace{0, 450};
constexpr float bannerDelay = 1;  // after the words for the slide that brought the level
constexpr float soundDelay = 0.4f;
constexpr float frameSeconds = 1.2f;
constexpr float burstDelay = 0.6f, burstSeconds = 1;

}  // namespace

void LevelEffects::ShowLevelUp(int level) {
  if (RowGeneration::HasScriptedRows()) return;
  Stage().After(bannerDelay, [this, level] { Stage().WhenCalm([this, level] { ShowBanner(level); }); });
  if (GameGlobals::LevelUpOtherEffSwitch) LightFrame();
}

void LevelEffects::ShowBanner(int level) {
  if (!Stage().effGroup) return;
  if (!_banner) _banner = Object::Make(Templates::Find("Prefabs_Scene3/LevelUpEff"), Stage().effGroup.Get());
  if (!_banner) return;
  _banner->SetPosition(bannerPlace);
  if (auto text = _banner->GetBelow<Label>()) text->SayWords("110005", {{"0", std::to_string(level)}});
  Stage().Celebrate(*_banner);
  _banner->Part<Animator>().Play("levelUp", [this] { _banner->Hide(); });
  Stage().After(soundDelay, [] { ManagerAudio::PlaySound("newBest"); });
}

bool LevelEffects::ShowOnce(Ref<Object>& effect, std::string_view address, Vec2 at, float seconds) {
  if (!Stage().effGroup || (effect && effect->IsShown())) return false;
  if (!effect) effect = Object::Make(Templates::Find(address), Stage().effGroup.Get());
  if (!effect) return false;
  effect->SetPosition(at);
  effect->ToFront();
  effect->Show();
  Stage().After(seconds, [&effect] {
    if (effect) effect->Hide();
  });
  return true;
}

void LevelEffects::LightFrame() { ShowOnce(_frame, "BoardFrameEff", {}, frameSeconds); }

void LevelEffects::BurstForLevel(Answer done) {
  Stage().After(burstDelay, [this, done] {
    if (ShowOnce(_burst, "ClearToLevelEffEnd", {}, burstSeconds)) Stage().After(burstSeconds, [done] {});
  });
}

}  // namespace game
