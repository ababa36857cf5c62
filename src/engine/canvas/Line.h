#pragma once
#include <span>

#include "base/Fields.h"
#include "scene/Component.h"

namespace engine {

enum class Direction { Across, Down };

// Sets the shown children of its object side by side, or one below the other. It follows in the same frame
// when they come, go or change their size.
class Line : public Component {
 public:
  Direction direction = Direction::Across;
  float gap = 0;
  float at = 0.5f;        // where the row stands in the object: 0 at its beginning, 1 at its end
  bool growsBox = false;  // the object takes the size of its row
  Fields(direction, gap, at, growsBox)

  float Length() const;  // of the row
  void Arrange();        // at once, for those who can't wait for the frame's end
  void AfterFrame() override { Arrange(); }
};

std::span<const std::string_view> NamesOf(Direction);

}  // namespace engine
