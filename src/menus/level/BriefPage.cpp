#include "menus/level/BriefPage.h"

#include "app/Tools.h"
#include "base/Clock.h"

namespace game {

bool BriefPage::Operate(std::string_view operation, std::string_view argument) {
  if (operation != "read") return NamedDialog::Operate(operation, argument);
  _isRead = true;
  return true;
}

// The first moment isn't skipped: the tap may have been meant for what was there before.
engine::Task<> BriefPage::BeRead(double seconds) {
  constexpr double glance = 0.5;
  co_await engine::Seconds(glance);
  co_await Tools::WaitSecondsOrUntil(seconds - glance, [this] { return _isRead; });
}

}  // namespace game
