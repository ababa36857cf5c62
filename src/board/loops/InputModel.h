#pragma once
#include "board/neighbours/BlockTouchHandler.h"
#include "input/TouchFinger.h"
#include "scene/Component.h"

namespace game {

// Leads the finger to the block under it: presses, drags and releases reach the block's view while it is the
// player's turn, and when the round refuses a slide the block goes back. It also plays recorded rounds.
class InputModel : public engine::Component {
 public:
  void Started() override;
  void EachFrame(double seconds) override;
  void Destroyed() override;

 private:
  engine::Ref<Touchable> _touched;
  bool _isHolding = false;  // the finger that is down now
  engine::Vec2 _heldFrom;   // how far it had moved by then
  bool _cancelMove = false;
  int _replay = 0;

  void OnTouchDown(TouchFinger& finger);
  void OnTouchMove(TouchFinger& finger);
  void OnTouchUp(TouchFinger& finger);

  bool TakeHold(TouchFinger& finger);
  IBlockTouchHandler* CurrentBlock() const;
  void CancelMove();
  void CancelInput();
  engine::Task<> Play();
};

}  // namespace game
