#include "state/globals/BoardLayout.h"

namespace game {

void BoardLayout::SetCellSize(int width, int height) {
  if (height == 0) height = width;
  CellWidth = width;
  CellHeight = height;
  CellScaleX = static_cast<float>(width) / ReferenceCellSize;
  CellScaleY = static_cast<float>(height) / ReferenceCellSize;
  BoardOriginX = -Columns / 2 * width;
  BoardOriginY = -UsualRows / 2 * height;
}

}  // namespace game
