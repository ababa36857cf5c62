#include "services/canvas/DontDestoryCanvas.h"

namespace game {

void DontDestoryCanvas::Created() {
  if (_first) return;
  _first = *this;
  Owner().KeepAcrossScenes();
}

}  // namespace game
