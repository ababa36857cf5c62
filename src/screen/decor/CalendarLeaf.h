#pragma once
#include "base/DateTime.h"
#include "canvas/Label.h"

namespace game {

// A leaf of the calendar, as long as nobody says otherwise today's. It turns at midnight.
class CalendarLeaf : public engine::Component {
 public:
  engine::Ref<engine::Label> month, day;
  Fields(month, day)

  void Show(engine::DateTime date);
  void Shown() override { EachFrame(0); }
  void EachFrame(double) override;

 private:
  engine::DateTime _shown;
  bool _isToday = true;
};

}  // namespace game
