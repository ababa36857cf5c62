#include "state/ModeOfPlay.h"

namespace game {

ModeOfPlay* ModeOfPlay::_current = nullptr;

ModeOfPlay::~ModeOfPlay() {
  if (_current == this) _current = nullptr;
}

const ModeOfPlay& ModeOfPlay::Current() {
  static const ModeOfPlay classic;
  return _current ? *_current : classic;
}

void ModeOfPlay::Enter(ModeOfPlay& mode) { _current = &mode; }

}  // namespace game
