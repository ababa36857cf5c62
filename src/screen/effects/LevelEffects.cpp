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

constexpr Vec2 newBestPlace{0, 350};
constexpr float bannerDelay = 1;  // after the words for the slide that brought the level
constexpr float soundDelay = 0.4f;
constexpr float frameSeconds = 1.2f;
constexpr float burstDelay = 0.6f, burstSeconds = 1;

}  // namespace

void LevelEffects::ShowLevelUp(int level) {
  if (RowGeneration::HasScriptedRows()) return;
  Stage().After(bannerDelay, [this, level] {
    Stage().WhenCalm([this, level] {
      ShowBanner(_levelUp, "Prefabs_Scene3/LevelUpEff", banner);
      if (_levelUp) _levelUp->Part<Label>("text").SayWords("110005", {{"0", std::to_string(level)}});
    });
  });
  if (GameGlobals::LevelUpOtherEffSwitch) LightFrame();
}

void LevelEffects::ShowNewBest() {
  if (RowGeneration::HasScriptedRows()) return;
  Stage().WhenCalm([this] { ShowBanner(_newBest, "NewBestEff", newBestPlace); });
}

void LevelEffects::ShowBanner(Ref<Object>& banner, std::string_view address, Vec2 at) {
  if (!Stage().effGroup) return;
  if (!banner) banner = Object::Make(Templates::Find(address), Stage().effGroup.Get());
  if (!banner) return;
  banner->SetPosition(at);
  Stage().Celebrate(*banner);
  banner->Part<Animator>().Play("levelUp", [&banner] { banner->Hide(); });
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
