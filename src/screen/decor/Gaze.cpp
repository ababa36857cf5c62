#include "screen/decor/Gaze.h"

#include <algorithm>

#include "input/Touches.h"
#include "motion/Skeleton.h"
#include "scene/Object.h"

namespace game {

using namespace engine;

void Gaze::EachFrame(double seconds) {
  constexpr float reach = 8, change = 8;  // in his own units, and a second
  auto* figure = Owner().Get<Skeleton>();
  bool looks = !Touches::Now().empty();
  if (!figure || (!looks && _share == 0)) return;
  if (looks) {
    Transform eye = figure->BonePlace("eye-l");
    Vec2 way = Owner().FromScreen(Touches::Now().front().at) - Vec2{eye.dx, eye.dy};
    _pupils = way * (reach / std::max(way.Length(), reach));
  }
  float step = change * static_cast<float>(seconds);
  _share = std::clamp(looks ? 1.f : 0.f, _share - step, _share + step);
  for (std::string_view pupil : {"pupil-l", "pupil-r"}) figure->Hold(pupil, _pupils, _share);
}

}  // namespace game
