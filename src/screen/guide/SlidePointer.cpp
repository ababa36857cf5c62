#include "screen/guide/SlidePointer.h"

#include "board/BoardModel.h"
#include "input/Touches.h"
#include "motion/Tween.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr std::string_view handTween = "guideHand";
constexpr float secondsForColumn = 0.75f, pauseSeconds = 0.1f;

}  // namespace

void SlidePointer::Show(int from, int to) {
  const Block* block = BoardModel::GetBlockAt(from);
  Vec2 cell{static_cast<float>(GameGlobals::CellWidth), static_cast<float>(GameGlobals::CellHeight)};
  Vec2 size{static_cast<float>(block ? block->length : 1) * cell.x, cell.y};
  Vec2 start = BoardModel::CellPosition(from) + size / 2, end = BoardModel::CellPosition(to) + size / 2;
  for (auto [frame, at] : {std::pair(blockLight, start), std::pair(dstTip, end)}) {
    frame->SetSize(size);
    frame->SetPosition(at);
    frame->Show();
  }
  hand->Show();
  MoveHand(start, end.x - start.x);
}

void SlidePointer::MoveHand(Vec2 start, float way) {
  float seconds = std::abs(way) / static_cast<float>(GameGlobals::CellWidth) * secondsForColumn;
  hand->SetPosition(start);
  hand->place.scale = {way < 0 ? -1.f : 1.f, 1};
  Tweens::Stop(handTween);
  Start(Tween::Row(hand.Get())
            .Next(Tween::MoveX(*hand, start.x + way, seconds).After(pauseSeconds).With(Ease::InOutSine))
            .Next(Tween::MoveX(*hand, start.x, seconds / 2).After(pauseSeconds).With(Ease::InOutSine))
            .Endless()
            .Unscaled()
            .Named(handTween));
}

// The hand steps aside for the player's own.
void SlidePointer::EachFrame(double seconds) {
  constexpr float change = 8;  // a second
  float goal = Touches::Now().empty() ? 1 : 0, step = change * static_cast<float>(seconds);
  hand->alpha = std::clamp(goal, hand->alpha - step, hand->alpha + step);
  blockLight->alpha = hand->alpha;
}

void SlidePointer::Hide() {
  Tweens::Stop(handTween);
  for (auto& part : {blockLight, hand, dstTip}) part->Hide();
}

}  // namespace game
