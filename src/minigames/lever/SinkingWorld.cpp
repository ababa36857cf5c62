#include "minigames/lever/SinkingWorld.h"

#include <cmath>

#include "scene/Object.h"
#include "state/PlayerProfile.h"

namespace game {

namespace {
constexpr double climbSpeed = 1;
}

void SinkingWorld::Created() { _home = Owner().place.offset.y; }

// By whole pixels: the blocks stay sharp, and a slow world costs no picture for a frame in which nothing
// would be seen to move.
void SinkingWorld::EachFrame(double seconds) {
  if (climbs) {
    _sunk -= climbSpeed * seconds * unit;
  } else if (!PlayerProfile::IsMoveLocked && !isHeld) {
    _sunk += speed * seconds * unit;
  }
  double pixels = Owner().Parent() ? Owner().Parent()->ToScreen().d : 1;
  Owner().place.offset.y = _home + static_cast<float>(std::round(_sunk * pixels) / pixels);
}

}  // namespace game
