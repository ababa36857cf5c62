#pragma once
#include "base/Ref.h"
#include "base/Vec.h"
#include "scene/Object.h"

namespace game {

class EffectStage;

// The warning that the blocks have nearly reached the top: a frame of light round the board, or round the
// whole screen, that breathes until the danger is over.
class DeadWarning {
 public:
  explicit DeadWarning(EffectStage& stage) : _stage(stage) {}

  void ShowDeadWarning();
  void RemoveDeadWarning() { Hide(_near); }
  bool IsShowingDeadWarning() const { return _near && _near->IsShown(); }
  void ShowFullDeadWarning();
  void RemoveFullDeadWarning() { Hide(_full); }

 private:
  static void Show(engine::Ref<engine::Object>& frame, engine::Object* parent, engine::Vec2 around);
  static void Hide(engine::Ref<engine::Object>& frame);

  EffectStage& _stage;
  engine::Ref<engine::Object> _near, _full;
};

}  // namespace game
