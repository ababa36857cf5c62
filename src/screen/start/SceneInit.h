#pragma once
#include "base/Fields.h"
#include "scene/Component.h"

namespace game {

// Prepares everything that a scene with a board needs before anything else in it begins: how large a cell is,
// what the remote configuration says today, where sounds and dialogs belong, and the loop of the mode that is
// played. Sits on the scene's canvas, below the mode.
class SceneInit : public engine::Component {
 public:
  int emptyBlock1 = 6, emptyBlock2 = 3, emptyBlock3 = 2;  // how often a new row has 1, 2 or 3 gaps
  Fields(emptyBlock1, emptyBlock2, emptyBlock3)

  void Created() override;

 private:
  static void ReadRemoteConfig();
};

}  // namespace game
