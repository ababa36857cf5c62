#include "screen/board/DragLights.h"

#include "board/model/CurrentBoard.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

// The shadow below the block, the light above it, and all three above the others.
void DragLights::Lift(Object& block) {
  constexpr float shadowDepth = 8, larger = 1.03f;
  auto lay = [&](const Ref<Image>& image, float below) {
    if (!image) return;
    Object& object = image->Owner();
    object.SetSize(block.Size() * larger);
    object.SetPosition(block.Position() - block.Size() * (larger - 1) / 2 - Vec2{0, below});
    object.Show();
    object.ToFront();
  };
  lay(shadow, shadowDepth);
  block.ToFront();
  lay(lifted, 0);
}

void DragLights::Follow(Object& block, Vec2 rest, int cells) {
  Vec2 size = block.Size();
  if (!_isShown && ghost && columns) {
    _isShown = true;
    ghost->Owner().SetPosition(rest + size / 2);
    ghost->Owner().SetSize(size);
    ghost->Owner().Show();
    columns->Owner().SetSize({size.x, static_cast<float>(CurrentBoard::Rows() * GameGlobals::CellHeight)});
    columns->Owner().Show();
  }
  if (columns) {
    Object& light = columns->Owner();
    light.SetPosition({rest.x + static_cast<float>(cells * GameGlobals::CellWidth), light.Position().y});
  }
  Lift(block);
}

void DragLights::Hide() {
  _isShown = false;
  for (auto& light : {columns, ghost, lifted, shadow})
    if (light) light->Owner().Hide();
}

}  // namespace game
