#include "board/Requests.h"
#include "board/model/CurrentBoard.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/board/BlockItem.h"
#include "screen/board/GamePlayDialog.h"
#include "screen/effects/BlockEffect.h"
#include "screen/effects/EffectPool.h"
#include "services/audio/ManagerAudio.h"
#include "services/phone/ManagerVibrator.h"

namespace game {

using namespace engine;

namespace {

constexpr float flightSeconds = 1.2f, windUpSeconds = 0.3f, moveSeconds = 1.03f, leaveSeconds = 1.7f;
constexpr Vec2 middle{30, 0};

// Two arrows fly in and stir the water, and all blocks drift to their new places.
class ShuffleSwirl : public BlockEffect {
 public:
  void Show(const ShuffleBlocks& shuffle, Answer answer) {
    Object* arrows = Stage().effGroup
                         ? Object::Make(Templates::Find("TimeLimitedRewardShuffle"), Stage().effGroup.Get())
                         : nullptr;
    if (!arrows) return Drift(shuffle, answer);
    Vec2 screen = Stage().Reach();
    arrows->SetPosition({screen.x - 100, -0.5f * screen.y - 90});
    Start(Tween::Row(arrows)
              .Next(Tween::Move(*arrows, middle, flightSeconds))
              .Call([this, arrows] {
                ManagerAudio::PlaySound("shuffle_fly");
                ManagerVibrator::Instance().VibratorStart(eVibratorMode::shuffle);
                arrows->Part<Animator>().Play("animation2");
                if (Object* light = _lights.TakeFor(leaveSeconds, *Stage().effGroup, middle)) light->ToBack();
              })
              .Wait(windUpSeconds)
              .Call([this, shuffle, answer]() mutable { Drift(shuffle, std::exchange(answer, {})); })
              .Wait(leaveSeconds)
              .Call([arrows] { arrows->Destroy(); }));
  }

 private:
  void Drift(const ShuffleBlocks& shuffle, const Answer& answer) {
    Board().ChangePlaces(shuffle.cells);
    for (auto [from, to] : shuffle.cells)
      if (BlockItem* item = BlockAt(to))
        Start(Tween::Move(item->Owner(), CurrentBoard::CellPosition(to), moveSeconds)
                  .With(Board().easeEff)
                  .Then([answer] {}));
  }

  EffectPool _lights{"TimeLimitedRewardShuffleLight"};
};

const Shows<ShuffleSwirl, ShuffleBlocks> shows;

}  // namespace

}  // namespace game
