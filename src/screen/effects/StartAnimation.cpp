#include "screen/effects/StartAnimation.h"

#include <cstdlib>

#include "board/model/CurrentBoard.h"
#include "motion/Tween.h"
#include "screen/effects/EffectStage.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float wholeSeconds = 0.6f;
constexpr float glintSeconds = 0.3f, stepSeconds = 0.036f;
constexpr float brightest = 0.4f, smallest = 0.5f;
constexpr int middle = 8;  // the two waves meet where column and row add up to this

}  // namespace

void StartAnimation::Play(Answer answer) {
  End();
  _answer = std::move(answer);
  for (int row = 0; row < CurrentBoard::Rows(); ++row)
    for (int column = 0; column < Board::columns; ++column) SendGlint(column, row);
  Stage().After(wholeSeconds, [this, round = ++_round] {
    if (round == _round) End();
  });
}

void StartAnimation::SendGlint(int column, int row) {
  if (!Stage().effGroup) return;
  Vec2 cell{static_cast<float>(GameGlobals::CellWidth), static_cast<float>(GameGlobals::CellHeight)};
  Vec2 at = CurrentBoard::CellPosition(row * Board::columns + column) + cell / 2;
  Object* glint = _glints.Take(*Stage().effGroup, at);
  if (!glint) return;
  glint->alpha = 0;
  glint->place.scale = {smallest, smallest};
  float delay = static_cast<float>(middle - std::abs(column + row - middle)) * stepSeconds;
  Start(Tween::Row(glint)
            .Wait(delay)
            .Next(Tween::Fade(*glint, brightest, glintSeconds / 3).With(Ease::OutSine))
            .Beside(Tween::Scale(*glint, 1, glintSeconds / 3).With(Ease::OutSine))
            .Next(Tween::Fade(*glint, 0, glintSeconds * 2 / 3).With(Ease::InOutSine)));
  _running.push_back(glint);
}

void StartAnimation::End() {
  for (auto& glint : _running) {
    if (!glint) continue;
    Tweens::Stop(*glint);
    _glints.Put(glint.Get());
  }
  _running.clear();
  _answer.Done();
}

}  // namespace game
