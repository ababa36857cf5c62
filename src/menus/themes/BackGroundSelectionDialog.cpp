#include "menus/themes/BackGroundSelectionDialog.h"

#include <algorithm>
#include <array>

#include "app/Tools.h"
#include "buses/Announce.h"
#include "menus/Announcements.h"
#include "modes/collection/CollectionRegistry.h"
#include "modes/journey/JourneyProgress.h"
#include "motion/Animator.h"
#include "screen/decor/Backdrop.h"
#include "screen/decor/Themes.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"

namespace game {

void BackGroundSelectionDialog::Opened(std::string_view told) {
  constexpr std::array<std::string_view, 5> purposes{"None", "Guide", "Collect", "Select", "Preview"};
  size_t space = std::min(told.find(' '), told.size());
  auto purpose = std::ranges::find(purposes, told.substr(std::min(space + 1, told.size())));
  Opened(Tools::ParseInt(told.substr(0, space)),
         purpose == purposes.end() ? Purpose::Preview : static_cast<Purpose>(purpose - purposes.begin()));
}

void BackGroundSelectionDialog::Opened(int theme, Purpose purpose) {
  _theme = theme;
  _purpose = purpose;
  Themes::Make(theme, *background);
  nameText->SayWords(CollectionRegistry::Instance().NameId(theme));
  guide->Show(purpose == Purpose::Guide || purpose == Purpose::Preview);
  if (purpose == Purpose::None) return;
  selection->Show(purpose == Purpose::Select);
  common->Show(purpose != Purpose::Select);
  commonText->SayWords(purpose == Purpose::Guide     ? "140033"
                       : purpose == Purpose::Collect ? "140011"
                                                     : "150019");
}

bool BackGroundSelectionDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "select") Select();
  if (operation == "common" && _purpose == Purpose::Guide) JourneyProgress::Instance().Play();
  bool isMine = operation == "select" || operation == "common";
  return NamedDialog::Operate(isMine ? "close" : operation, argument);
}

// It lies behind the board at once, below this dialog already.
void BackGroundSelectionDialog::Select() const {
  PlayerProfile::SetBackgroundId(_theme);
  Reports::Get().Event("New_Theme_Changed", engine::Json::Object({{"AfterThemeID", _theme}}));
  Announce(ThemeChosen{});
  Backdrop::RefreshAll();
}

}  // namespace game
