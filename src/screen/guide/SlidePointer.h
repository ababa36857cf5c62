#pragma once
#include "base/Fields.h"
#include "canvas/Image.h"
#include "scene/Component.h"
#include "scene/Object.h"

namespace game {

// Shows a slide before the player makes it: a hand presses on the block and takes a pale copy of it along,
// again and again; a frame marks where the block will rest. Its object lies in the middle of the board.
class SlidePointer : public engine::Component {
 public:
  engine::Ref<engine::Object> blockLight, hand, dstTip;
  engine::Ref<engine::Image> copy;  // of the block
  Fields(blockLight, hand, dstTip, copy)

  // The block whose left end lies in the cell `from`; it goes to the column of `to` and comes to rest in its
  // row.
  void Show(int from, int to);
  void Hide();
  void SwellTarget();  // here, not there
  void EachFrame(double seconds) override;

 private:
  void MoveHand(engine::Vec2 start, float way);
};

}  // namespace game
