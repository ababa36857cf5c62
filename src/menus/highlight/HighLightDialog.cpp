#include "menus/highlight/HighLightDialog.h"

#include "app/Tools.h"
#include "base/Clock.h"
#include "menus/PlayThenLoop.h"
#include "menus/score/LargeScore.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "services/audio/ManagerAudio.h"
#include "state/PlayerProfile.h"

namespace game {

using engine::Tween;

namespace {

constexpr double pauseBefore = 0.25, crownSeconds = 0.7;
constexpr float pauseAfterCount = 0.3f;

}  // namespace

engine::Task<> HighLightDialog::Celebrate() {
  int best = PlayerProfile::BestScore();
  score->fontSize = LargeScore::FontSizeFor(best);
  co_await engine::Seconds(pauseBefore);
  crown->Get<engine::Animator>()->Play("open");
  ManagerAudio::PlaySound("newRecord");
  if (best <= 0) co_return ShowEnd(best);
  co_await engine::Seconds(crownSeconds);
  Count(best);
}

void HighLightDialog::Count(int best) {
  auto say = [this](int value) { score->Say(Tools::NumToStandard(value)); };
  Start(Tween::Row(&Owner())
            .Next(LargeScore::CountUp(Owner(), best, say))
            .Call([say, best] { say(best); })
            .Wait(pauseAfterCount)
            .Unscaled()
            .Then([this, best] { ShowEnd(best); }));
}

void HighLightDialog::ShowEnd(int best) {
  if (PlayerProfile::IsNewBest()) (LargeScore::IsHigh(best) ? manyStars : fewStars)->Show();
  btnContinue->Show();
  PlayThenLoop(*btnContinue, "btnPlayAgain", "btnPlayAgainBreath");
}

}  // namespace game
