#include "board/model/Demonstration.h"

#include "app/Lasting.h"

namespace game {

Demonstration& Demonstration::Current() { return Lasting<Demonstration>(); }

void Demonstration::Begin() {
  MarkShown();
  isRunning = _holdsRow = true;
}

void Demonstration::LayRows() {
  _holdsRow = false;
  _rowsLeft = rows;
}

void Demonstration::CutShort() { isRunning = _holdsRow = false; }

}  // namespace game
