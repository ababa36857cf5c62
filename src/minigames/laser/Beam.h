#pragma once
#include <functional>
#include <optional>

#include "base/Vec.h"

namespace game {

// The way of the light: from the lens to the first thing that it meets, and thrown back from there.
struct Beam {
  struct Hit {
    engine::Vec2 at, normal;  // the normal is 1 long
  };
  // What a ray meets first; nothing when it goes on for ever.
  using Cast = std::function<std::optional<Hit>(engine::Vec2 from, engine::Vec2 direction)>;

  engine::Vec2 from;
  std::optional<engine::Vec2> mirror;  // where it is thrown back
  std::optional<engine::Vec2> end;     // what the thrown back light meets

  static Beam Trace(engine::Vec2 from, engine::Vec2 direction, const Cast& cast);
};

}  // namespace game
