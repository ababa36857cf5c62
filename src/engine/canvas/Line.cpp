#include "canvas/Line.h"

#include "scene/Object.h"

namespace engine {

namespace {

float LengthOf(const Object& object, Direction direction) {
  return direction == Direction::Across ? object.Size().x * object.place.scale.x
                                        : object.Size().y * object.place.scale.y;
}

}  // namespace

float Line::Length() const {
  float length = 0;
  int count = 0;
  for (auto& child : Owner().Children()) {
    if (!child->IsShown()) continue;
    length += LengthOf(*child, direction);
    ++count;
  }
  return count > 1 ? length + gap * static_cast<float>(count - 1) : length;
}

void Line::Arrange() {
  float length = Length();
  Box box = Owner().Rect();
  if (growsBox) {
    Vec2 size = box.size;
    (direction == Direction::Across ? size.x : size.y) = length;
    Owner().SetSize(size);
    box = Owner().Rect();
  }
  float next = direction == Direction::Across ? box.min.x + (box.size.x - length) * at
                                              : box.Max().y - (box.size.y - length) * at;
  for (auto& child : Owner().Children()) {
    if (!child->IsShown()) continue;
    float step = LengthOf(*child, direction);
    Vec2 pivot = child->place.pivot, position = child->Position();
    if (direction == Direction::Across) {
      position.x = next + step * pivot.x;
      next += step + gap;
    } else {
      position.y = next - step * (1 - pivot.y);
      next -= step + gap;
    }
    child->SetPosition(position);
  }
}

std::span<const std::string_view> NamesOf(Direction) {
  static constexpr std::string_view names[] = {"across", "down"};
  return names;
}

}  // namespace engine
