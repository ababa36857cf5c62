#include "minigames/laser/CrackedWall.h"

#include <algorithm>

#include "canvas/Image.h"
#include "scene/Object.h"

using namespace engine;

namespace game {

void CrackedWall::Created() { Owner().Part<Image>().share = 0; }

void CrackedWall::Burn(Vec2 at) {
  constexpr float skin = 4;  // light ends on the surface, which is neither inside nor outside
  Vec2 here = Owner().FromScreen(at);
  Box wall = Owner().Rect();
  Vec2 margin{skin, skin};
  if (!Box{wall.min - margin, wall.size + margin * 2}.Contains(here)) return;
  auto& cracks = Owner().Part<Image>();
  Vec2 passed = (wall.Max() - here) / wall.size;  // from the right, and from the top
  float light = cracks.from == Painter::Fill::Right ? passed.x : passed.y;
  cracks.share = std::max(cracks.share, std::min(light, 1.f));
}

}  // namespace game
