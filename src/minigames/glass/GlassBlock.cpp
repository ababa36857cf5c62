#include "minigames/glass/GlassBlock.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "board/model/CurrentBoard.h"
#include "board/round/MoveHints.h"
#include "buses/CommandQueue.h"
#include "input/Touchable.h"
#include "motion/Tween.h"
#include "services/audio/ManagerAudio.h"
#include "services/phone/ManagerVibrator.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float snapSeconds = 0.1f, returnSeconds = 0.2f;
constexpr float heldGlow = 0.16f;
constexpr float quietWay = 0.01f;  // so small a step isn't heard

}  // namespace

Vec2 GlassBlock::PlaceOf(const Block& block) {
  int column = CurrentBoard::ColumnOf(block.pos);
  return {static_cast<float>(column) + static_cast<float>(block.length) / 2,
          static_cast<float>(CurrentBoard::RowOf(block.pos))};
}

void GlassBlock::Become(const Block& block) {
  _drag.reset();
  _block = block;
  SetCell(block.pos);
  Tweens::Stop(Owner());
  Owner().place.scale = {1, 1};
  Owner().SetSize({static_cast<float>(block.length), 1});
  Owner().SetPosition(PlaceOf(block));
  auto model = static_cast<size_t>(std::clamp(block.length, 1, 4)) - 1;
  if (!glass || model >= colors.size()) return;
  glass->kind = static_cast<float>(model + 1);
  glass->color = colors[model];
  glass->glow = 0;
  if (shadow) shadow->color = glass->color;
}

void GlassBlock::SetCell(int cell) {
  _block.pos = cell;
  Touchable::GetTouchable(Owner()).objectID = _block;
}

void GlassBlock::Land() {
  constexpr float give = 0.05f, recover = 0.12f;
  Start(Tween::Row(&Owner())
            .Next(Tween::Scale(Owner(), {1.02f, 0.93f}, give))
            .Next(Tween::Scale(Owner(), 1, recover)));
}

void GlassBlock::SlideTo(float x, float seconds) {
  Start(Tween::MoveX(Owner(), x, seconds).With(Ease::OutQuad));
}

void GlassBlock::OnPointerDown() {
  if (glass) glass->glow = heldGlow;
}
void GlassBlock::OnPointerUp() {
  if (glass) glass->glow = 0;
}

void GlassBlock::OnBeginDrag(Vec2) {
  MoveHints::Instance().WaitAnew();
  Tweens::Stop(Owner());
  Owner().place.scale = {1, 1};
  Vec2 rest = PlaceOf(_block);
  Owner().SetPosition(rest);
  rules::SlideRange range = CurrentBoard::GetSlideRange(_block);
  int column = CurrentBoard::ColumnOf(_block.pos);
  _drag = Drag{rest, rest.x + static_cast<float>(range.left - column),
               rest.x + static_cast<float>(range.right - column)};
}

void GlassBlock::OnDrag(Vec2 offset) {
  if (!_drag) return;
  float before = Owner().Position().x;
  float x = std::clamp(_drag->rest.x + offset.x, _drag->left, _drag->right);
  Owner().SetPosition({x, _drag->rest.y});
  int moved = static_cast<int>(std::round(x - _drag->rest.x));
  if (moved != 0 && moved != _drag->moved) ManagerVibrator::Instance().VibratorStart(eVibratorMode::move);
  _drag->moved = moved;
  if (std::abs(x - before) > quietWay && !std::exchange(_drag->isHeard, true))
    ManagerAudio::PlaySound("sliding_3d");
}

void GlassBlock::OnEndDrag() {
  MoveHints::Instance().WaitAnew();
  OnPointerUp();
  if (!_drag) return;
  int moved = _drag->moved;
  SlideTo(_drag->rest.x + static_cast<float>(moved), moved == 0 ? returnSeconds : snapSeconds);
  _drag.reset();
  if (moved == 0) return;
  CommandQueue::Send<BlocksCommand>(BlocksCommand::BlocksMoveStart, Move{moved, 0, _block.pos});
  GameGlobals::HintSuspended = false;
}

void GlassBlock::OnCancel() {
  _drag.reset();
  OnPointerUp();
  SlideTo(PlaceOf(_block).x, returnSeconds);
}

}  // namespace game
