#pragma once
#include "board/neighbours/BoardScreen.h"
#include "scene/Component.h"

namespace game {

// The smallest screen: it shows nothing but answers each request of the round after the time that the real
// one takes to show it, so that a round without a window has the same score as one with it.
class HeadlessScreen : public engine::Component, public BoardScreen, public IBlockTouchHandler {
 public:
  // What the player would choose.
  bool takesSecondChance = false;
  bool takesGoldOffer = true;
  bool isLookingElsewhere = false;  // at a dialog over the board

  void Started() override;

  // A finger slides a block. While the demonstration runs only the slide that it shows is let through.
  bool Push(const Move& move);

  // Any block: there are no views that a finger could touch, but a recorded round slides them.
  IBlockTouchHandler* GetBlockTouchHandler(int /*cell*/) override { return this; }
  bool IsCovered() override { return isLookingElsewhere; }
  void RecordMove(const Move& move) override;
  void OnPointerDown() override {}
  void OnBeginDrag(engine::Vec2) override {}
  void OnDrag(engine::Vec2) override {}
  void OnEndDrag() override {}
  void OnPointerUp() override {}
  void OnCancel() override {}

 private:
  template <class... Requests>
  void TakeTime(double seconds);
};

}  // namespace game
