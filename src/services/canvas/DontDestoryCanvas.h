#pragma once
#include "scene/Object.h"

namespace game {

// The first canvas of this kind outlives its scene. Dialogs that open between two scenes stand on it.
class DontDestoryCanvas : public engine::Component {
 public:
  void Created() override;

 private:
  static inline engine::Ref<DontDestoryCanvas> _first;
};

}  // namespace game
