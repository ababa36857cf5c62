#include "screen/decor/CalendarLeaf.h"

#include <fmt/format.h>

#include "app/Tools.h"

namespace game {

using engine::DateTime;

void CalendarLeaf::Show(DateTime date) {
  _isToday = false;
  _shown = date;
  if (month) month->SayWords(fmt::format("{}", 100019 + date.Month()));
  if (day) day->Say(fmt::format("{}", date.Day()));
}

void CalendarLeaf::EachFrame(double) {
  if (!_isToday || Tools::isToday(_shown)) return;
  Show(DateTime::Now());
  _isToday = true;
}

}  // namespace game
