#pragma once
#include <algorithm>

#include "app/Singleton.h"

namespace game {

// How many rows the current slide has cleared beyond its first.
class Combo : public Singleton<Combo> {
 public:
  void Begin() { _rows = _notes = 0; }
  void AddRows(int rows) { _rows += rows; }
  int Count() const { return std::max(0, _rows - 1); }
  int NextNote() { return ++_notes; }  // each of its clears sounds higher; the first is 1

 private:
  int _rows = 0, _notes = 0;
};

}  // namespace game
