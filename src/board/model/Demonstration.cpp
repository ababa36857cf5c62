#include "board/model/Demonstration.h"

#include "app/Lasting.h"

namespace game {

Demonstration& Demonstration::Current() { return Lasting<Demonstration>(); }

void Demonstration::Begin() { isRunning = _holdsRow = true; }

void Demonstration::LayRows() {
  _holdsRow = false;
  _rowsLeft = rows;
}

void Demonstration::End() {
  if (isRunning) MarkShown();
  isRunning = _holdsRow = false;
  _rowsLeft = 0;
}

}  // namespace game
