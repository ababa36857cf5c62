#include "base/Random.h"
#include "board/Requests.h"
#include "buses/Announce.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/board/BlockItem.h"
#include "screen/board/GamePlayDialog.h"
#include "screen/effects/BlockEffect.h"
#include "screen/effects/EffectPool.h"
#include "services/audio/ManagerAudio.h"
#include "services/canvas/ShakeScreen.h"

namespace game {

using namespace engine;

namespace {

constexpr float shortestPause = 0.2f, longestPause = 0.4f;  // between two bombs
constexpr float secondsPerUnit = 1.f / 600, belowTarget = 180;
constexpr float burstSeconds = 1.2f, lastSeconds = 0.5f;
constexpr float shake = 10;

// A bomb for each block: it is aimed at, the bomb rises from below the board, and both are gone.
class BombDrops : public BlockEffect {
 public:
  void Show(const BombCells& bombs, Answer answer) {
    float delay = 0;
    for (int cell : bombs.cells) {
      delay += static_cast<float>(Random::OfBeauty().Real(shortestPause, longestPause));
      BlockItem* item = BlockAt(cell);
      if (item && Stage().effGroup) Throw(cell, MiddleOf(*item), delay, answer);
    }
  }

 private:
  void Throw(int cell, Vec2 target, float delay, const Answer& answer) {
    Object* aim = Object::Make(Templates::Find("TimeLimitedRewardBomberAim"), Stage().effGroup.Get());
    Object* bomb = Object::Make(Templates::Find("TimeLimitedRewardBomber"), Stage().effGroup.Get());
    if (!aim || !bomb) return Explode(cell, target, answer);
    Vec2 start{target.x, -0.5f * Stage().Reach().y - 390}, way = target - start;
    float seconds = (way.y - belowTarget) * secondsPerUnit;
    aim->SetPosition(target);
    aim->ToBack();
    bomb->SetPosition(start);
    Start(Tween::Row(bomb)
              .Wait(delay)
              .Next(Tween::Move(*bomb, start + way * 0.35f, 0.35f * seconds).With(Ease::Linear))
              .Call([] { ManagerAudio::PlaySound("bomber_fly_feedback_082"); })
              .Next(Tween::Move(*bomb, start + way * 0.7f, 0.35f * seconds).With(Ease::Linear))
              .Next(Tween::Move(*bomb, start + way * 0.98f, 0.28f * seconds).With(Ease::Linear))
              .Beside(Tween::Scale(*bomb, 0.6f, 0.28f * seconds))
              .Call([this, cell, target, answer, aim = Ref(aim), bomb = Ref(bomb)] {
                if (aim) aim->Destroy();
                Explode(cell, target, answer);
                bomb->Destroy();
              }));
  }

  void Explode(int cell, Vec2 at, Answer answer) {
    Announce(BoardHit{shake, eVibratorMode::bomber});
    if (Stage().effGroup) _bursts.TakeFor(burstSeconds, *Stage().effGroup, at);
    Board().ClearBlocks({cell});
    Stage().After(lastSeconds, [answer] {});
  }

  EffectPool _bursts{"TimeLimitedRewardBomberLight", 2};
};

const Shows<BombDrops, BombCells> shows;

}  // namespace

}  // namespace game
