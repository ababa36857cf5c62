#include "menus/highlight/HighLightDialog.h"

#include "app/Tools.h"
#include "base/Clock.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "services/audio/ManagerAudio.h"
#include "state/PlayerProfile.h"

namespace game {

using engine::Tween;

namespace {

constexpr double pauseBefore = 0.25, crownSeconds = 0.7, tickSeconds = 0.06;
constexpr float countSeconds = 1, pauseAfterCount = 0.3f;

// Larger scores need more room.
float FontSizeOf(int score) { return score > 999'999 ? 170 : score > 99'999 ? 200 : 220; }

}  // namespace

engine::Task<> HighLightDialog::Celebrate() {
  int best = PlayerProfile::BestScore();
  score->fontSize = FontSizeOf(best);
  co_await engine::Seconds(pauseBefore);
  crown->Get<engine::Animator>()->Play("open");
  ManagerAudio::PlaySound("newRecord");
  if (best <= 0) co_return ShowEnd(best);
  co_await engine::Seconds(crownSeconds);
  Count(best);
}

void HighLightDialog::Count(int best) {
  auto say = [this](float value) {
    score->Say(Tools::NumToStandard(static_cast<int64_t>(value)));
    if (engine::Clock::Unscaled() < _nextTick) return;
    _nextTick = engine::Clock::Unscaled() + tickSeconds;
    ManagerAudio::PlaySound("numChange");
  };
  Start(Tween::Row(&Owner())
            .Next(Tween::Value(&Owner(), 0, static_cast<float>(best), countSeconds, say)
                      .With(engine::Ease::Linear))
            .Call([this, best] { score->Say(Tools::NumToStandard(best)); })
            .Wait(pauseAfterCount)
            .Unscaled()
            .Then([this, best] { ShowEnd(best); }));
}

void HighLightDialog::ShowEnd(int best) {
  if (PlayerProfile::IsNewBest()) (best < 10'000 ? fewStars : manyStars)->Show();
  btnContinue->Show();
}

}  // namespace game
