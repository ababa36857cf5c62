#pragma once
#include "base/Vec.h"
#include "board/rules/Block.h"

namespace game {

// A block on the screen, in the player's hand: pressed, pushed to and fro, let go. What comes of it goes to
// the round as "BlocksMoveStart".
class IBlockTouchHandler {
 public:
  virtual ~IBlockTouchHandler() = default;
  virtual void OnPointerDown() = 0;
  virtual void OnBeginDrag(engine::Vec2 finger) = 0;  // in the block's own space
  virtual void OnDrag(engine::Vec2 offset) = 0;       // canvas units since the drag began
  virtual void OnEndDrag() = 0;
  virtual void OnPointerUp() = 0;
  virtual void OnCancel() = 0;                    // back to where it was
  virtual void RecordMove(const Move& move) = 0;  // a recorded slide, shown as if somebody pushed
};

}  // namespace game
