#pragma once
#include <array>

#include "canvas/Label.h"
#include "scene/Template.h"

namespace bench {

// The board in the middle of a lively round, as real objects: 45 bars on their way, a score that changes in
// every frame, five bursts a second, and everything that stands around a board.
class BusyBoard {
 public:
  BusyBoard();
  void Frame();       // the next sixtieth of a second
  int Nodes() const;  // how many objects there are besides the bars and bursts
  void Rest();        // nothing moves any more

 private:
  void AddBar(int number, engine::Object& into);
  engine::TemplateNode _file;
  engine::Object* _board = nullptr;
  engine::Label* _score = nullptr;
  std::array<engine::Object*, 5> _bursts{};
  int _frame = 0;
  bool _rests = false;
};

}  // namespace bench
