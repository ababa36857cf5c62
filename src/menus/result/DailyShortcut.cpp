#include "menus/result/DailyShortcut.h"

#include "menus/result/MiniGameShortcut.h"
#include "menus/result/ResultWays.h"
#include "modes/daily/DailyProgress.h"
#include "modes/minigames/MiniGameHub.h"
#include "state/store/DayCounter.h"

using engine::Json;

namespace game {

namespace {

constexpr Stored<int> clicks{"total_dc_icon_click_times"};

}  // namespace

void DailyShortcut::Shown() {
  DailyState state = DailyProgress::Instance().State();
  bool leadsThere = resultWays->areOn && state != DailyState::Locked;
  if (!leadsThere || MiniGameShortcut::HasNewGame()) return Owner().Hide();  // one thing at a time
  alert->Show(state == DailyState::ToPlay);
  done->Show(state == DailyState::Done);
  _status = state == DailyState::ToPlay ? "not_pass" : state == DailyState::Done ? "pass_all" : "coming_soon";
}

bool DailyShortcut::Operate(std::string_view operation, std::string_view) {
  if (operation != "daily") return false;
  DayCounter today("total_dc_icon_click_time_stamp", DayCounter::millis, "total_dc_icon_click_times_today");
  clicks.Add();
  today.Add();
  MiniGameHub::Report("daily_challenge_icon_click", Json::Object({{"icon_status", _status},
                                                                  {"total_click_times", clicks.Get()},
                                                                  {"daily_click_times", today.Today()},
                                                                  {"page_type", ResultWays::PageType()}}));
  DailyProgress::Instance().Play("from_maingame_result");
  return true;
}

}  // namespace game
