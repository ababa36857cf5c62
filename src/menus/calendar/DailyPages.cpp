#include "menus/calendar/DailyPages.h"

#include "menus/calendar/CalendarDialog.h"
#include "menus/calendar/DailyDialogs.h"
#include "menus/calendar/DailyHeader.h"
#include "menus/calendar/PickLevelDialog.h"
#include "services/dialogs/DialogController.h"

namespace game {

void DailyPages::Open() {
  engine::ComponentKind::Add<CalendarDay, DailyHeader, DailyLevelItem>();
  DialogController::Add<CalendarDialog>("LevelSystemMainDialog");
  DialogController::Add<DailyIntroduction>("LevelSystemNewPeopleDialog");
  DialogController::Add<DailyLostDialog>("LevelSystemLimitOverDialog");
  DialogController::Add<DailyWonDialog>("LevelSystemLimitPassDialog");
  DialogController::Add<PickLevelDialog>("PickLevelDialog");
}

}  // namespace game
