#pragma once
#include "scene/Object.h"

namespace game {

// The pictures that can lie behind a board, each by its number in the collection. A new one is a template of
// its own, see content/templates/themes.
class Themes {
 public:
  static bool IsHere(int theme);
  static engine::Object* Make(int theme, engine::Object& parent);  // null when it isn't here
};

}  // namespace game
