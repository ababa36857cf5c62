#include "screen/start/RoundOpening.h"

#include "base/DateTime.h"
#include "board/neighbours/RoundReports.h"
#include "services/dialogs/DialogController.h"
#include "services/phone/ApplovinMediationBannerManager.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"

namespace game {

void RoundOpening::BoardOpened() {
  constexpr std::string_view key = "FirstOpenGamePerDay";
  std::string today = engine::DateTime::Now().ToString("MM/dd/yyyy");
  if (ManagerLocalData::GetStringData(key) == today) return;
  ManagerLocalData::SetStringData(key, today);
  RoundReports::Get().FirstOpenToday();
}

void RoundOpening::RoundBegan(bool isNew) {
  if (isNew) ReportNewRound();
  LogHelper::Log("ShouldShowRate");
  for (PopupEntrance entrance : {PopupEntrance::round_start, PopupEntrance::new_best})
    if (PlayerProfile::CanShowRateDialog(entrance)) DialogController::ShowRateDialog();
  PlayerProfile::MarkEvaluated();
  ApplovinMediationBannerManager::Instance().ShowBanner();
}

void RoundOpening::ReportNewRound() {
  using engine::Json;
  if (GameGlobals::IsMainGameScene() && PlayerProfile::RoundStartFrom().empty() &&
      PlayerProfile::PendingRoundStartFrom.empty()) {
    LogHelper::Log("RoundStartFrom new game cold start ----");
    PlayerProfile::RoundStartFrom("from_cold_start");
  }
  RoundReports& reports = RoundReports::Get();
  reports.HostEvent("game_start", Json::Object({{"gameStatus", 3}}));
  reports.HostEvent("play_inning");
  reports.HostEvent("game_start_choose", Json::Object({{"choose", 1}}));
}

}  // namespace game
