/*
 * Plays an endless demonstration of one slide. Show places the frames and the copy, and MoveHand
 * starts a named tween that drives only the hand. EachFrame derives the rest from the hand: the
 * copy takes its position, and the alpha of the copy and of the block's frame follows the hand's.
 * Hide must stop the tween as well as hide the parts, as the tween never ends by itself.
 */
#include "screen/guide/SlidePointer.h"

#include <algorithm>

#include "board/model/CurrentBoard.h"
#include "input/Touches.h"
#include "motion/Tween.h"
#include "screen/board/BlockLooks.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr std::string_view handTween = "guideHand";
constexpr float secondsForColumn = 0.75f, pauseSeconds = 0.1f;
constexpr float pressSeconds = 0.16f, raised = 1.16f, pressed = 0.94f;  // the hand, above the block and on it
constexpr float copyAlpha = 0.45f;

std::string PictureOf(const Block& block) {
  // A look without a plate is drawn as a bar; both pictures are chosen by the block's length.
  BlockLook look = LookOf(block);
  return look.plate.empty() ? look.Bar(block.length) : look.Plate(block.length);
}

}  // namespace

void SlidePointer::Show(int from, int to) {
  // Without a block in the cell the frames are one cell wide and the copy stays hidden, but the
  // hand still shows the way.
  const Block* block = CurrentBoard::GetBlockAt(from);
  Vec2 cell{static_cast<float>(GameGlobals::CellWidth), static_cast<float>(GameGlobals::CellHeight)};
  Vec2 size{static_cast<float>(block ? block->length : 1) * cell.x, cell.y};
  // Half the size is added to get from a cell's corner to the block's centre. The target frame
  // uses the full position of `to`, while the hand gets only the sideways distance and stays in
  // the row where it began.
  Vec2 start = CurrentBoard::CellPosition(from) + size / 2, end = CurrentBoard::CellPosition(to) + size / 2;
  for (auto [frame, at] : {std::pair(blockLight, start), std::pair(dstTip, end)}) {
    frame->SetSize(size);
    frame->SetPosition(at);
    frame->Show();
  }
  hand->Show();
  copy->Owner().Show(block != nullptr);
  if (block) copy->SetSprite(PictureOf(*block));
  copy->Owner().SetSize(size);
  MoveHand(start, end.x - start.x);
}

void SlidePointer::MoveHand(Vec2 start, float way) {
  // Time grows with distance, so the speed stays the same: three columns take 2.25 seconds, and
  // the way back, with the hand raised, half of that.
  float seconds = std::abs(way) / static_cast<float>(GameGlobals::CellWidth) * secondsForColumn;
  hand->SetPosition(start);
  // A slide to the left mirrors the hand. Each scale below is multiplied by this, or the hand
  // would turn round in the middle of the slide.
  Vec2 facing{way < 0 ? -1.f : 1.f, 1};
  hand->place.scale = facing * raised;
  Tweens::Stop(handTween);
  Start(Tween::Row(hand.Get())
            .Next(Tween::Scale(*hand, facing * pressed, pressSeconds).After(pauseSeconds))
            .Next(Tween::MoveX(*hand, start.x + way, seconds).After(pauseSeconds).With(Ease::InOutSine))
            .Next(Tween::Scale(*hand, facing * raised, pressSeconds))
            .Next(Tween::MoveX(*hand, start.x, seconds / 2).After(pauseSeconds).With(Ease::InOutSine))
            .Endless()
            .Unscaled()
            .Named(handTween));
}

// The hand steps aside for the player's own.
void SlidePointer::EachFrame(double seconds) {
  constexpr float change = 8;  // a second
  float goal = Touches::Now().empty() ? 1 : 0, step = change * static_cast<float>(seconds);
  // Alpha moves towards the goal by at most one step, so a full change takes an eighth of a second
  // at any frame rate.
  hand->alpha = std::clamp(goal, hand->alpha - step, hand->alpha + step);
  blockLight->alpha = hand->alpha;
  // Only a hand that presses takes the block along.
  bool isPressing = hand->place.scale.y < 1;
  copy->Owner().SetPosition(hand->Position());
  copy->Owner().alpha = isPressing ? hand->alpha * copyAlpha : 0;
}

void SlidePointer::SwellTarget() {
  constexpr float larger = 1.12f, seconds = 0.14f;
  Start(Tween::Row(dstTip.Get())
            .Next(Tween::Scale(*dstTip, larger, seconds).With(Ease::OutQuad))
            .Next(Tween::Scale(*dstTip, 1, seconds).With(Ease::InOutSine))
            .Unscaled());
}

void SlidePointer::Hide() {
  Tweens::Stop(handTween);
  for (auto& part : {blockLight, hand, dstTip}) part->Hide();
  copy->Owner().Hide();
}

}  // namespace game
