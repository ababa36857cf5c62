#pragma once
#include "scene/Component.h"

namespace game {

// What lies behind a board: the theme that the player has chosen, or the one that belongs to the mode. Themes
// are templates named after their number in the collection, "Background_510003"; until one is found, what the
// scene brings along stays.
class Backdrop : public engine::Component {
 public:
  static void RefreshAll();  // the player has chosen another one

  void Started() override { Refresh(); }

 private:
  void Refresh();
  int _shown = 0;
};

}  // namespace game
