#include "board/neighbours/BoardScreen.h"

#include "state/GameGlobals.h"

namespace game {

BoardScreen& BoardScreen::Current() {
  static BoardScreen nobody;
  BoardScreen* screen = GameGlobals::PlayDialog<BoardScreen>();
  return screen ? *screen : nobody;
}

BoardEffects& BoardEffects::Current() {
  static BoardEffects nobody;
  BoardEffects* effects = GameGlobals::CurEffectController<BoardEffects>();
  return effects ? *effects : nobody;
}

}  // namespace game
