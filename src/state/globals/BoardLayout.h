#pragma once
#include "base/Fields.h"

namespace game {

// How large the board is, in cells and on the canvas. A cell lies at the origin plus column times width and
// row times height; the origin is the lower left corner, seen from the board's middle.
class BoardLayout {
 public:
  static constexpr int Columns = 8;
  static constexpr int UsualRows = 10;           // each board knows by itself how many it has
  static constexpr int ReferenceCellSize = 120;  // the size for which blocks are drawn

  inline static int CellWidth = 120, CellHeight = 120;
  inline static int BoardOriginX = -480, BoardOriginY = -600;
  inline static float CellScaleX = 1, CellScaleY = 1;

  static void SetCellSize(int width, int height);  // height 0: as high as wide

  Fields(CellWidth, CellHeight, BoardOriginX, BoardOriginY, CellScaleX, CellScaleY)
};

}  // namespace game
