#pragma once
#include "menus/shortcuts/ShortcutPlan.h"

namespace game {

// During a round a small sign may come down and invite the player to another mode: one in a round at most,
// the kinds take turns, each comes a few times a day, and some rounds have none.
class Shortcuts {
 public:
  // The moment for one. False when there is none to show; one that still waits comes then.
  static bool TakeTurn();
  static bool MayShow();  // none hangs there, and none did in this round
  static void Show(ShortcutKind kind);

 private:
  static bool HasRested();
  static bool IsUseful(ShortcutKind kind);
  static void ShowNext();
};

}  // namespace game
