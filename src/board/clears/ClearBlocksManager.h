#pragma once
#include "app/Singleton.h"

namespace game {

// How many rows the current slide has cleared, less one: 0 after the first, and from 1 on it is a combo.
class ClearBlocksManager : public Singleton<ClearBlocksManager> {
 public:
  int ClearCombo = -1;
  int ClearComboSound = -1;  // the screen counts the sounds that go with it

  void ResetClearCombo() { ClearCombo = ClearComboSound = -1; }
};

}  // namespace game
