#include "controls/Cells.h"

#include <algorithm>

#include "controls/Scroll.h"

namespace engine {

void Cells::Show(int count, std::function<void(Object&, int)> fill) {
  _count = count;
  _fill = std::move(fill);
  Refresh();
}

void Cells::Refresh() {
  for (Cell& cell : _cells) cell.row = -1;
  Arrange();
}

void Cells::Arrange() {
  auto scroll = Owner().Get<Scroll>();
  if (!scroll || !scroll->content || !cell || !_fill) return;
  Object& content = *scroll->content;
  float Vec2::*along = scroll->down ? &Vec2::y : &Vec2::x;
  if (_cells.empty()) _cells.push_back({Object::Make(cell, &content)});
  float step = _cells[0].object->Size().*along + gap;
  if (step <= 0) return;

  Vec2 room = content.Size();
  room.*along = std::max(step * static_cast<float>(_count) - gap, 0.f);
  content.SetSize(room);

  int inSight = std::min(static_cast<int>(Owner().Size().*along / step) + 2, _count);
  while (static_cast<int>(_cells.size()) < inSight) _cells.push_back({Object::Make(cell, &content)});

  int cells = static_cast<int>(_cells.size());
  int first = std::clamp(static_cast<int>(scroll->Position().*along / step), 0, std::max(_count - cells, 0));
  for (int row = first; row < first + cells; ++row) {
    Cell& shown = _cells[static_cast<size_t>(row % cells)];  // a row keeps its cell while it is in sight
    if (!shown.object) continue;
    shown.object->Show(row < _count);
    if (row >= _count || shown.row == row) continue;
    shown.row = row;
    Put(*shown.object, content, static_cast<float>(row) * step, scroll->down);
    _fill(*shown.object, row);
  }
}

// So far behind the beginning of the list.
void Cells::Put(Object& object, const Object& content, float distance, bool down) {
  Box box = content.Rect();
  Vec2 at = object.Position(), before = object.place.pivot * object.Size();
  if (down) {
    at.y = box.Max().y - distance - object.Size().y + before.y;
  } else {
    at.x = box.min.x + distance + before.x;
  }
  object.SetPosition(at);
}

}  // namespace engine
