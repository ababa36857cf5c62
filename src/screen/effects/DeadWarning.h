#pragma once
#include "base/Ref.h"
#include "base/Vec.h"
#include "scene/Object.h"
#include "screen/effects/Effect.h"

namespace game {

// The warning that the blocks have nearly reached the top: a frame of light round the board, or round the
// whole screen, that breathes until the danger is over. With the board's frame the tide line turns coral, and
// the water above it.
class DeadWarning : public Effect {
 public:
  void Show();
  void Hide();
  bool IsShowing() const { return _near && _near->IsShown(); }
  void ShowRoundScreen();
  void EachFrame(double) override;
  void HideRoundScreen() { HideFrame(_full); }

 private:
  static void ShowFrame(engine::Ref<engine::Object>& frame, engine::Object* parent, engine::Vec2 size);
  static void HideFrame(engine::Ref<engine::Object>& frame);

  engine::Ref<engine::Object> _near, _full, _tide;
};

}  // namespace game
