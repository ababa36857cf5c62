#include "modes/daily/DailyVisits.h"

#include "base/DateTime.h"

using engine::DateTime;

namespace game {

void DailyVisits::Unlocked() {
  _unlocked.Set(DateTime::Now().ToString());
  Started();
}

void DailyVisits::NewDay(bool isOpen) {
  _level.Set(_playedLevel + 1);
  _isOpenToday.Set(0);
  if (isOpen) _starts.Add(1);
}

int DailyVisits::DaysSinceUnlock() const {
  DateTime now = DateTime::Now();
  DateTime unlocked = DateTime::Parse(_unlocked.Get()).value_or(now);
  return static_cast<int>((now - unlocked).Days()) + 1;
}

}  // namespace game
