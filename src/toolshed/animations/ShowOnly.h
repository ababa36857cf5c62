#pragma once
#include "scene/Object.h"

namespace game {

// Of an object's children only the one in that place is seen; all others are hidden.
inline void ShowOnly(engine::Object& parent, size_t place) {
  for (size_t i = 0; i < parent.ChildCount(); ++i) parent.ChildAt(i)->Show(i == place);
}

}  // namespace game
