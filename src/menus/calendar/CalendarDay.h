#pragma once
#include "canvas/Image.h"
#include "canvas/Label.h"

namespace game {

// A day in the calendar: its number, or a star when it is solved.
class CalendarDay : public engine::Component {
 public:
  enum class State { Open, Solved, Later };

  engine::Ref<engine::Image> place;  // what it lies on
  engine::Ref<engine::Label> number;
  engine::Ref<engine::Image> star;
  engine::Ref<engine::Object> chosen;
  Fields(place, number, star, chosen)

  void Set(int day, State state, bool isToday);
  void Choose(bool isChosen);
  void ReceiveStar();  // the player has just solved it
};

}  // namespace game
