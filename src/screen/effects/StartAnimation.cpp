#include "screen/effects/StartAnimation.h"

#include <cstdlib>

#include "board/BoardModel.h"
#include "canvas/Graphic.h"
#include "motion/Tween.h"
#include "screen/effects/EffectStage.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float wholeSeconds = 1.3f;
constexpr float goneSeconds = 0.7f, stepSeconds = 0.08f;
constexpr int middle = 8;  // the two waves meet where column and row add up to this
constexpr float readyDelay = 0.3f, readySeconds = 0.15f;

// The sand is lighter at the top, like the frame around it.
constexpr Color dry{1, 0.973f, 0.918f}, wet{0.949f, 0.875f, 0.757f};

}  // namespace

void StartAnimation::DryBoard() {
  if (_stage.blockGroupBg) _stage.blockGroupBg->Hide();
  if (_stage.readyGroup) _stage.readyGroup->Hide();
}

void StartAnimation::ShowStartAnim(Answer answer) {
  End();
  _answer = std::move(answer);
  if (_stage.blockGroupBg) _stage.blockGroupBg->Show();
  for (int row = 0; row < Board::rows; ++row)
    for (int column = 0; column < Board::columns; ++column) LaySand(column, row);
  if (Object* ready = _stage.readyGroup.Get()) {
    ready->Show();
    ready->alpha = 0;
    Start(Tween::Fade(*ready, 1, readySeconds).After(readyDelay));
  }
  _stage.After(wholeSeconds, [this, round = ++_round] {
    if (round == _round) End();
  });
}

void StartAnimation::LaySand(int column, int row) {
  if (!_stage.effGroup) return;
  Vec2 cell{static_cast<float>(GameGlobals::CellWidth), static_cast<float>(GameGlobals::CellHeight)};
  Vec2 at = BoardModel::CellPosition(row * Board::columns + column) + cell / 2;
  Object* sand = _sand.Take(*_stage.effGroup, at);
  if (!sand) return;
  sand->SetSize(cell);
  if (auto graphic = sand->Get<Graphic>())
    graphic->color = Mix(wet, dry, static_cast<float>(row) / (Board::rows - 1));
  sand->alpha = 1;
  sand->place.scale = {1, 1};
  float delay = static_cast<float>(middle - std::abs(column + row - middle)) * stepSeconds;
  Start(Tween::Fade(*sand, 0, goneSeconds).After(delay).With(Ease::InOutSine));
  Start(Tween::Scale(*sand, 0.3f, goneSeconds).After(delay).With(Ease::InCubic));
  _laid.push_back(sand);
}

void StartAnimation::End() {
  for (auto& sand : _laid) {
    if (!sand) continue;
    Tweens::Stop(*sand);
    _sand.Put(sand.Get());
  }
  _laid.clear();
  _answer.Done();
}

}  // namespace game
