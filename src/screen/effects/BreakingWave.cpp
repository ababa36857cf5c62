#include "screen/effects/BreakingWave.h"

#include "board/model/CurrentBoard.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/effects/EffectStage.h"
#include "services/audio/ManagerAudio.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float gatherSeconds = 0.9f;  // the first row goes a moment later
constexpr float secondsForRow = 0.15f;
constexpr float leaveSeconds = 0.7f;
constexpr float hidden = 690, gathered = 590;  // its edge above the board, and at the brim
constexpr float sinking = -6;

}  // namespace

void BreakingWave::Roll(int lowestRow) {
  if (!Stage().effGroup) return;
  if (!_wave) _wave = Object::Make(Templates::Find("BreakingWave"), Stage().effGroup.Get());
  if (!_wave) return;
  Object& water = _wave->Part("water");
  _wave->Hide();  // its foam begins anew
  _wave->ToFront();
  _wave->Show();
  water.alpha = 1;
  water.SetPosition({0, hidden});
  float lowest = CurrentBoard::CellPosition(lowestRow * Board::columns).y;
  float rolling = static_cast<float>(CurrentBoard::Rows() - lowestRow) * secondsForRow + 0.1f;
  Start(Tween::Row(&water)
            .Next(Tween::MoveY(water, gathered, gatherSeconds).With(Ease::OutSine))
            .Call([this] {
              ManagerAudio::PlaySound("thunder");
              Stage().Bounce(sinking);
            })
            .Next(Tween::MoveY(water, lowest, rolling).With(Ease::OutSine))
            .Next(Tween::MoveY(water, hidden, leaveSeconds).With(Ease::InOutSine))
            .Beside(Tween::Fade(water, 0, leaveSeconds).With(Ease::InQuad))
            .Call([wave = _wave] { wave->Hide(); }));
}

}  // namespace game
