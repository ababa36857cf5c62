#pragma once
#include <string_view>

#include "base/Fields.h"
#include "scene/Object.h"

namespace OVF {

struct Cell {
  int x = 0, y = 0;
  bool operator==(const Cell&) const = default;
};

// A grid of square cells, as large as its parent has room for. One unit in it is one cell. For trying things
// out it also draws blocks.
class GridGroup : public engine::Component {
 public:
  int gridWidth = 0, gridHeight = 0;  // cells
  float sizeFactor = 1;               // how much of its cells an object fills
  Fields(gridWidth, gridHeight, sizeFactor)

  // Below a parent, else below the scene's object "Canvas". Null when there is neither, or no cell.
  static GridGroup* Create(engine::Object* parent, int width, int height);
  void Started() override;
  void InitGrid();

  // Where its lower left corner lies, in cells. Its whole part moves the grid, the rest the cells in it.
  engine::Vec2 GridCenter() const { return _gridCenter; }
  void SetGridCenter(engine::Vec2 center);
  engine::Vec2 GridOrigin() const { return _gridOrg; }
  engine::Vec2 GridSize(float width = 1, float height = 1) const {
    return _gridSize * engine::Vec2{width, height};
  }

  // Puts an object there and scales it so that it covers so many cells; a `unit` above 0 is what one of them
  // measures in the object.
  engine::Object& AddGridObject(engine::Object& object, engine::Vec2 at, Cell cells, float unit = 0);
  engine::Object* CreateBlock(engine::Vec2 at, Cell cells, engine::Color color, std::string_view text = "",
                              engine::Vec2 origin = {});
  void Clear();

  // --- between the screen, the grid and what else lies on the canvas ---
  Cell GetGridPos(engine::Vec2 screen) const;
  engine::Vec2 GetScreenPos(engine::Vec2 gridPos) const;
  engine::Vec2 GetUIPos(const engine::Object& in, engine::Vec2 gridPos) const {
    return in.FromScreen(GetScreenPos(gridPos));
  }

 private:
  float GridScale(engine::Vec2 size, Cell cells) const;
  engine::Vec2 _gridCenter{0.5f, 0.5f}, _centerOffset{0.5f, 0.5f};
  engine::Vec2 _gridSize, _gridOrg;  // of one cell, and where the grid begins, in the parent's units
};

}  // namespace OVF
