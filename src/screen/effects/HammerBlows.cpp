#include "board/Requests.h"
#include "buses/Announce.h"
#include "motion/Animator.h"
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

constexpr float flightSeconds = 0.8f, swingSeconds = 0.3f, restSeconds = 0.6f;
constexpr float lightSeconds = 0.6f, afterBlow = 1.4f;
constexpr float shake = 30;

// The hammer flies in, swings, and the block that the player has chosen breaks.
class HammerBlows : public BlockEffect {
 public:
  void Show(const StrikeBlock& strike, Answer answer) {
    BlockItem* item = BlockAt(strike.cell);
    Object* hammer = item && Stage().effGroup
                         ? Object::Make(Templates::Find("TimeLimitedRewardHammer"), Stage().effGroup.Get())
                         : nullptr;
    if (!hammer) return Board().ClearBlocks({strike.cell});
    Vec2 target = MiddleOf(*item), screen = Stage().Reach();
    Vec2 start{screen.x - 500, -0.7f * screen.y - 290};
    hammer->SetPosition(start);
    ManagerAudio::PlaySound("hammer");
    Start(Tween::Row(hammer)
              .Next(Tween::Move(*hammer, target, flightSeconds))
              .Call([hammer] { hammer->Part<Animator>().Play("animation"); })
              .Wait(swingSeconds)
              .Call([this, strike = StrikeBlock(strike), target, answer]() mutable {
                Hit(std::exchange(strike, {}), target, std::exchange(answer, {}));
              })
              .Wait(restSeconds)
              .Next(Tween::Move(*hammer, start, flightSeconds).With(Ease::InQuad))
              .Call([hammer] { hammer->Destroy(); }));
  }

 private:
  void Hit(const StrikeBlock& strike, Vec2 at, Answer answer) {
    Announce(BoardHit{shake, eVibratorMode::hammer});
    if (Object* light = _lights.TakeFor(lightSeconds, *Stage().effGroup, at)) light->ToBack();
    Board().ClearBlocks({strike.cell});
    Stage().After(afterBlow, [answer, seen = strike.seen] {});
  }

  EffectPool _lights{"TimeLimitedRewardHammerLight"};
};

const Shows<HammerBlows, StrikeBlock> shows;

}  // namespace

}  // namespace game
