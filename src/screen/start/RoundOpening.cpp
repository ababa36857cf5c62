#include "screen/start/RoundOpening.h"

#include "host/PlatformBridge.h"
#include "screen/start/ConnectionCheck.h"
#include "services/dialogs/DialogController.h"
#include "services/phone/BoardBanner.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "state/store/DayCounter.h"

namespace game {

void RoundOpening::BoardOpened() {
  Reports::Get().Event("EnterGame", engine::Json::Object({{"time", PlatformBridge::GetEnterGameTime()}}));
  Reports::Get().BoardOpened();
  Reports::Get().Returned();
  ConnectionCheck::Begin();
  DayCounter opened("FirstOpenGamePerDay", "MM/dd/yyyy");
  if (opened.Today() > 0) return;
  opened.Add();
  Reports::Get().FirstOpenToday();
}

void RoundOpening::RoundBegan(bool isNew) {
  if (isNew) ReportNewRound();
  LogHelper::Log("ShouldShowRate");
  for (PopupEntrance entrance : {PopupEntrance::round_start, PopupEntrance::new_best})
    if (PlayerProfile::TakeRateTurn(entrance)) DialogController::Open("RateDialog");
  PlayerProfile::MarkEvaluated();
  BoardBanner::ShowSoon();
}

void RoundOpening::ReportNewRound() {
  if (ModeOfPlay::Current().CountsForPlayer() && PlayerProfile::RoundStartFrom().empty() &&
      PlayerProfile::PendingRoundStartFrom.empty()) {
    LogHelper::Log("RoundStartFrom new game cold start ----");
    PlayerProfile::SetRoundStartFrom("from_cold_start");
  }
  Reports& reports = Reports::Get();
  for (std::string_view event : {"game_start", "play_inning", "game_start_choose"}) reports.CountEvent(event);
}

}  // namespace game
