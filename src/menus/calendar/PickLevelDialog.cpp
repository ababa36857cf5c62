#include "menus/calendar/PickLevelDialog.h"

#include <fmt/format.h>

#include "buses/Announce.h"
#include "modes/Announcements.h"
#include "modes/daily/DailyProgress.h"

namespace game {

void PickLevelDialog::Opened() {
  DailyProgress& daily = DailyProgress::Instance();
  levels->Show(daily.LevelCount(), [&daily](engine::Object& cell, int place) {
    cell.Part<DailyLevelItem>().Set(place, daily.Difficulty());
  });
  On<EnterDailyLevel>(Owner(), [this](const EnterDailyLevel&) { Close(); });
}

void DailyLevelItem::Set(int place, int difficulty) {
  _place = place;
  number->Say(std::to_string(place + 1));
  this->difficulty->Say(fmt::format("Difficulty {}", difficulty));
}

bool DailyLevelItem::Operate(std::string_view operation, std::string_view) {
  if (operation != "level") return false;
  Announce(EnterDailyLevel{_place});
  return true;
}

}  // namespace game
