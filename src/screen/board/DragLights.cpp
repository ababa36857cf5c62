#include "screen/board/DragLights.h"

#include "state/GameGlobals.h"

namespace game {

using namespace engine;

void DragLights::Lift(Object& block) {
  if (!lifted) return;
  Object& light = lifted->Owner();
  light.SetSize(block.Size());
  light.SetPosition(block.Position());
  light.Show();
  light.ToFront();
}

void DragLights::Follow(Object& block, Vec2 rest, int cells) {
  Vec2 size = block.Size();
  if (!_isShown && ghost && columns) {
    _isShown = true;
    ghost->Owner().SetPosition(rest + size / 2);
    ghost->Owner().SetSize(size);
    ghost->Owner().Show();
    columns->Owner().SetSize({size.x, static_cast<float>(GameGlobals::Rows * GameGlobals::CellHeight)});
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
  for (auto& light : {columns, ghost, lifted})
    if (light) light->Owner().Hide();
}

}  // namespace game
