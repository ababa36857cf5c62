#include "board/loops/InputModel.h"

#include <utility>

#include "app/Tools.h"
#include "base/Log.h"
#include "board/Announcements.h"
#include "board/Requests.h"
#include "board/loops/RoundNow.h"
#include "board/neighbours/BoardScreen.h"
#include "board/neighbours/RoundReplay.h"
#include "buses/Announce.h"
#include "buses/MessageQueue.h"
#include "canvas/Graphic.h"
#include "input/TouchManager.h"
#include "scene/World.h"
#include "state/GameGlobals.h"

namespace game {

void InputModel::Started() {
  TouchManager::OnTouchDown.Add({this, &InputModel::OnTouchDown});
  TouchManager::OnTouchMove.Add({this, &InputModel::OnTouchMove});
  TouchManager::OnTouchUp.Add({this, &InputModel::OnTouchUp});
  On<PutBack>(Owner(), [this](const PutBack&) { CancelMove(); });
  On<DropDrag>(Owner(), [this](const DropDrag&, engine::Answer) { CancelInput(); });
  On<PlayRecord>(Owner(), [this](const PlayRecord&) {
    Stop(_replay);
    _replay = Run(Play());
  });
}

void InputModel::EachFrame(double) { TouchManager::InputManagerLoop(); }

void InputModel::Destroyed() {
  TouchManager::OnTouchDown.Remove({this, &InputModel::OnTouchDown});
  TouchManager::OnTouchMove.Remove({this, &InputModel::OnTouchMove});
  TouchManager::OnTouchUp.Remove({this, &InputModel::OnTouchUp});
}

IBlockTouchHandler* InputModel::CurrentBlock() const {
  return _touched ? _touched->Owner().Get<IBlockTouchHandler>() : nullptr;
}

// One finger plays; others on the glass don't matter.
void InputModel::OnTouchDown(TouchFinger& finger) {
  if (finger.index != 0) return;
  _cancelMove = _isHolding = false;
  TakeHold(finger);
}

bool InputModel::TakeHold(TouchFinger& finger) {
  bool isHammering = RoundNow::IsUsingTool("hammer");
  if ((!RoundNow::UserCanMove() && !isHammering) || !finger.touchable) return false;
  _touched = finger.touchable;
  IBlockTouchHandler* block = CurrentBlock();
  if (!block) return false;
  _isHolding = true;
  _heldFrom = finger.StartDragDelta();
  block->OnPointerDown();
  block->OnBeginDrag(finger.TouchPosition());
  if (!isHammering) return true;
  if (const Block* record = std::any_cast<Block>(&_touched->objectID)) Announce(BlockChosen{record->pos});
  MessageQueue::Post<EffectMessage>(EffectMessage::CloseToolsGuide);
  return true;
}

void InputModel::OnTouchMove(TouchFinger& finger) {
  if (finger.index != 0 || _cancelMove || !RoundNow::UserCanMove()) return;
  if (!_isHolding) {
    // A quick player's finger came down before it was his turn: it takes what lies under it now.
    if (!finger.touchable) return;
    auto hits = TouchManager::HitUI(finger.screenPosition);
    finger.touchable = hits.empty() ? nullptr : hits.front()->Owner().Get<Touchable>();
    if (!TakeHold(finger)) return;
  }
  if (IBlockTouchHandler* block = CurrentBlock()) block->OnDrag(finger.StartDragDelta() - _heldFrom);
}

void InputModel::OnTouchUp(TouchFinger& finger) {
  if (finger.index != 0 || !std::exchange(_isHolding, false)) return;
  // Another finger may have opened a dialog: no row is cleared behind that.
  if (_cancelMove || finger.cancelled || !RoundNow::UserCanMove() || BoardScreen::Current().IsCovered()) {
    if (!RoundNow::IsUsingTool("shuffle")) CancelMove();
    return;
  }
  IBlockTouchHandler* block = CurrentBlock();
  if (!block) return;
  block->OnEndDrag();
  block->OnPointerUp();
}

void InputModel::CancelMove() {
  if (IBlockTouchHandler* block = CurrentBlock()) block->OnCancel();
}

// The board is about to move under the finger: until the next press this one moves nothing.
void InputModel::CancelInput() {
  _cancelMove = true;
  CancelMove();
}

// Makes the recorded slides, each after the pause that the player took.
engine::Task<> InputModel::Play() {
  constexpr float longEnough = 2;  // seconds in which a slide must have begun
  for (int step = 1; GameGlobals::IsReplaying; ++step) {
    std::optional<Move> move = RoundReplay::Get().MoveOf(step);
    if (!move) break;
    co_await engine::Seconds(RoundReplay::Get().PauseBefore(step));
    co_await engine::Until(&RoundNow::IsIdle);
    GameGlobals::SlideStep = step;
    if (IBlockTouchHandler* block = BoardScreen::Current().GetBlockTouchHandler(move->cell))
      block->RecordMove(*move);
    co_await Tools::WaitSecondsOrUntil(longEnough, [] { return !RoundNow::IsIdle(); });
    if (!RoundNow::IsIdle()) continue;
    engine::Log::Error("Replay: recorded slide {} doesn't fit the board", step);
    co_return;
  }
  co_await engine::Until(&RoundNow::IsIdle);
  if (RoundReplay::Get().PlayNext()) engine::World::Load("GameScene3");
}

}  // namespace game
