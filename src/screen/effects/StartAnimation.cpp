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
constexpr float fadeSeconds = 0.7f, stepSeconds = 0.08f;
constexpr int middle = 8;  // the two waves meet where column and row add up to this
constexpr float readyDelay = 0.3f, readySeconds = 0.15f;

// The water is lighter at the top.
constexpr Color shallow{0.180f, 0.498f, 0.651f}, deep{0.055f, 0.176f, 0.310f};

}  // namespace

void StartAnimation::ShowStartAnim(Answer answer) {
  End();
  _answer = std::move(answer);
  if (_stage.blockGroupBg) _stage.blockGroupBg->Hide();
  for (int row = 0; row < Board::rows; ++row)
    for (int column = 0; column < Board::columns; ++column) LayDrop(column, row);
  if (Object* ready = _stage.readyGroup.Get()) {
    ready->Show();
    ready->alpha = 0;
    Start(Tween::Fade(*ready, 1, readySeconds).After(readyDelay));
  }
  _stage.After(wholeSeconds, [this, round = ++_round] {
    if (round == _round) End();
  });
}

void StartAnimation::LayDrop(int column, int row) {
  if (!_stage.effGroup) return;
  Vec2 at = BoardModel::CellPosition(row * Board::columns + column);
  Object* drop = _drops.Take(*_stage.effGroup, at);
  if (!drop) return;
  drop->SetSize({static_cast<float>(GameGlobals::CellWidth), static_cast<float>(GameGlobals::CellHeight)});
  if (auto graphic = drop->Get<Graphic>())
    graphic->color = Mix(deep, shallow, static_cast<float>(row) / (Board::rows - 1));
  drop->alpha = 0;
  int fromMiddle = std::abs(column + row - middle);
  Start(Tween::Fade(*drop, 1, fadeSeconds).After(static_cast<float>(middle - fromMiddle) * stepSeconds));
  _laid.push_back(drop);
}

void StartAnimation::End() {
  for (auto& drop : _laid)
    if (drop) {
      Tweens::Stop(*drop);
      _drops.Put(drop.Get());
    }
  _laid.clear();
  if (_stage.blockGroupBg) _stage.blockGroupBg->Show();
  _answer.Done();
}

}  // namespace game
