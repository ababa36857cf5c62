#include "menus/score/BestScoreTitle.h"

#include "board/loops/RoundNow.h"
#include "menus/PlayThenLoop.h"
#include "menus/score/BestScoreDetailsDialog.h"
#include "menus/score/BestScorePeriod.h"
#include "services/dialogs/DialogController.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"

namespace game {

void BestScoreTitle::SetTitle(BestScoreType type) {
  const BestScorePeriod* period = BestScorePeriod::Of(type);
  if (!period) return;
  _curType = type;
  if (crown) crown->SetSprite(period->crown);
  if (textBestTitle) textBestTitle->SayWords(period->title);
}

void BestScoreTitle::AppearTitle(BestScoreType type) {
  Owner().Show();
  SetTitle(type);
  Play("vfx_main_game_goal_score_appear");
}

void BestScoreTitle::ChangeTitle(BestScoreType type) {
  if (type < _curType) return;
  SetTitle(type);
  Play("vfx_main_game_goal_score_refresh");
}

void BestScoreTitle::Play(std::string_view clip) {
  PlayThenLoop(Owner(), clip, "vfx_main_game_goal_background_breath");
}

void BestScoreTitle::ShowBestScoreDetailsDialog() {
  if (!RoundNow::UserCanMove() || PlayerProfile::IsInGuide()) return;
  Reports::Get().Event("Best_Score_Board", engine::Json::Object({{"Action", "show"}}));
  DialogController::Open<BestScoreDetailsDialog>();
}

bool BestScoreTitle::Operate(std::string_view operation, std::string_view) {
  if (operation != "best_scores") return false;
  ShowBestScoreDetailsDialog();
  return true;
}

}  // namespace game
