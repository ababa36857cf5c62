#include "analytics/RoundReport.h"

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

#include "analytics/steps/FirstWeek.h"
#include "analytics/steps/LifetimeCounts.h"
#include "app/Tools.h"
#include "board/round/BestScores.h"
#include "board/round/Growth.h"
#include "board/round/GuidePlan.h"
#include "board/rows/RowGeneration.h"
#include "board/rows/RowHardness.h"
#include "board/tools/ToolChest.h"
#include "host/PlatformBridge.h"
#include "host/Vibrations.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "state/player/PlayerSwitches.h"
#include "state/scores/RoundScore.h"
#include "strategy/MainGameStrategy.h"

namespace game {

using engine::Json;

namespace {

const RoundStatus& Round() { return GameGlobals::Round; }
std::string Word(bool isSo) { return isSo ? "true" : "false"; }

void Add(Json& report, std::initializer_list<std::pair<std::string_view, Json>> figures) {
  for (const auto& [name, figure] : figures) report.Set(name, figure);
}

void AddPlay(Json& report) {
  const RoundStatus& round = Round();
  int score = PlayerProfile::CurScore();
  Add(report, {{"login_day", PlayerProfile::LoginDayNum()},
               {"score", score},
               {"best_score", PlayerProfile::BestScore()},
               {"is_new_best", Word(PlayerProfile::IsNewBest())},
               {"slides", round.slides},
               {"combos", round.combos.total},
               {"inning_time", Tools::ChinaRound(round.seconds)},
               {"level", round.level},
               {"remove_frozen", round.specials.iceLayersBroken},
               {"difficulty_stage", RowGeneration::WantedHeight(PlayedRound::Current().player)},
               {"clear_a", round.clearKinds.a1},
               {"clear_a2", round.clearKinds.a2},
               {"clear_b", round.clearKinds.b1},
               {"clear_b2", round.clearKinds.b2},
               {"clear_c", round.clearKinds.c},
               {"die_to_life", round.rescues.survived},
               {"step_score", round.slideScore},
               {"all_clear", round.emptyBoards}});
}

void AddSpecialsAndOffers(Json& report) {
  const RoundStatus& round = Round();
  Add(report, {{"special_bronze", round.specials.bronzeUsed},
               {"special_gold", round.specials.goldUsed},
               {"gold_dialog", round.goldOffers.dialogs},
               {"gold_video", round.goldOffers.videosChosen},
               {"gold_video_show", round.goldOffers.videosShown},
               {"score_at_gold_clear", round.specials.scoreAtGold},
               {"gold_ins_show", round.goldOffers.adsShown},
               {"stones_made", round.specials.stonesMade},
               {"stones_cleared", round.specials.stonesCleared},
               {"interstitial_show", Word(round.ad.isShown)},
               {"continue_should", Word(round.secondChance.isDue)},
               {"video_show", Word(round.videos.isShown)},
               {"video_rewarded", Word(round.videos.result == "success")},
               {"continue_show", Word(round.secondChance.isShown)},
               {"continue_click", Word(round.secondChance.isTaken)}});
}

void AddPlayer(Json& report) {
  const RoundStatus& round = Round();
  const GrowthPlan::Level& growth = Growth::Setup();
  Add(report, {{"total_score", PlayerProfile::TotalScore()},
               {"total_round", PlayerProfile::TotalRound()},
               {"total_blocks", round.specials.risenBlocks},
               {"removes", round.clearedRows},
               {"upwards", round.risenRows},
               {"shake", vibrations->AreOn() ? "on" : "off"},
               {"shake_id", vibrations->experiment},
               {"shake_remove", round.vibrations.clears},
               {"shake_combo", round.vibrations.combos},
               {"shake_gold", round.vibrations.gold},
               {"shake_blue_select", round.vibrations.bronzeChosen},
               {"shake_blue_split", round.vibrations.bronzeSplit},
               {"fit_count", round.fits.series},
               {"fit_num", round.fits.rowsInSeries},
               {"side_blank_rate", growth.rows.sideGapRate},
               {"initial_line_height", growth.rows.atStart},
               {"buff_ratio", growth.score.factor},
               {"reward_shows", PlayerProfile::RewardShowCount()},
               {"gold_popups", PlayerProfile::GoldOffers()},
               {"new_user_grade", PlayerProfile::NewUserAudienceAbilityGrade()},
               {"revive_used", round.secondChance.used},
               {"score_first_revive", round.secondChance.scoreAtFirst},
               {"revive_shown", round.secondChance.offered},
               {"revive_ctr", PlayerProfile::ShareForSecondChance()},
               {"difficulty_case", rowHardness->group},
               {"tutorial", guidePlan->version}});
}

void AddStreaks(Json& report) {
  const RoundStatus& round = Round();
  const MainGameStrategy& strategy = MainGameStrategy::Instance();
  Add(report, {{"script", strategy.GetScriptName()},
               {"target_reach", strategy.GetFuuuReachPercentage()},
               {"complexity", engine::ToJson(strategy.GetComplexityQueue())},
               {"elim_slides", round.clearStreaks.count},
               {"elim_slide_max", round.clearStreaks.longest},
               {"elim_per_slide", round.clearStreaks.Average()},
               {"combo_slides", round.comboStreaks.count},
               {"combo_slide_max", round.comboStreaks.longest},
               {"combo_per_slide", round.comboStreaks.Average()},
               {"combo_avg", round.AverageCombo()}});
}

void AddBests(Json& report) {
  if (!bestScores->isOn) return;
  const PeriodBests& bests = RoundScore::Instance().Bests();
  auto best = [&](BestScoreType period) { return bests.Of(period); };
  Add(report, {{"best_case", bestScores->group},
               {"best_daily", best(BestScoreType::daily)},
               {"best_weekly", best(BestScoreType::weekly)},
               {"best_monthly", best(BestScoreType::monthly)},
               {"best_yearly", best(BestScoreType::yearly)},
               {"best_all", best(BestScoreType::all_time)}});
}

// Told with the round that it began; the next one may have its own already.
void TakeRoundStart(Json& report) {
  std::string from = PlayerProfile::RoundStartFrom();
  if (from.empty()) return;
  report.Set("round_from", from);
  LogHelper::LogFormat("RoundStartFrom {}", from);
  PlayerProfile::SetRoundStartFrom(std::exchange(PlayerProfile::PendingRoundStartFrom, {}));
}

void AddToolChest(Json& report) {
  const RoundStatus& round = Round();
  if (!toolChestPlan->isOn) return report.Set("box_off", -1);
  Add(report, {{"box_shows", round.toolChest.shown},
               {"box_gets", round.toolChest.taken},
               {"bomber", round.toolChest.bombers},
               {"hammer", round.toolChest.hammers},
               {"shuffle", round.toolChest.shuffles},
               {"box_place", toolChestPlan->place},
               {"box_mode", ToolChest::Instance().Mode()}});
}

// Once in the player's life: how many slides he needed after the lessons to clear his first row.
void TakeFirstClear(Json& report) {
  constexpr std::string_view isToldKey = "FirstEliminateSlideSent";
  if (!PlayerProfile::HasEverCleared() || ManagerLocalData::GetIntData(isToldKey) != 0) return;
  int slides = PlayerProfile::SlidesToFirstClear();
  if (slides == 0) return;  // that was before the game was last opened, and nobody has kept it
  report.Set("first_elim_slides", slides);
  Reports::Get().RuleEvent("first_eliminate_slide", std::to_string(slides));
  ManagerLocalData::SetInt(isToldKey, 1);
}

Json Describe() {
  Json report = Json::Object();
  AddPlay(report);
  AddSpecialsAndOffers(report);
  AddPlayer(report);
  AddStreaks(report);
  AddBests(report);
  bool isSpared = PlayerProfile::IsSpared();
  report.Set("gold_strategy_day", isSpared ? PlayerProfile::DaysSpared() + 1 : 0);
  if (double taken = PlayerProfile::TakenVideoShare(); taken != -1) report.Set("like_ad_ctr", taken);
  TakeRoundStart(report);
  AddToolChest(report);
  TakeFirstClear(report);
  std::string_view hints = PlayerSwitches::AreHintsOn() ? "True" : "False";
  report.Set("hint", GameGlobals::RemoteHintSwitch ? hints : "none");
  return report;
}

}  // namespace

void RoundReport::Send() {
  const RoundStatus& round = Round();
  Reports& reports = Reports::Get();
  reports.RoundPlayed(CountedRounds::AnyMode);
  reports.TimePlayed(CountedRounds::AnyMode, static_cast<int>(round.seconds));
  reports.RuleEvent("round_inning_time", Tools::ToString(round.seconds));
  if (round.slides < 1 && PlayerProfile::CurScore() < 1) return;

  reports.Event("Round_Over_State", Describe());
  for (std::string_view event : {"score_100", "inning_15", "combo", "round"}) reports.CountEvent(event);
  LifetimeCounts::MainRoundOver();
  FirstWeek::RoundOver(round.seconds);
  PlatformBridge::SetCustomUserPropertyDouble("total_round", PlayerProfile::TotalRound());
  PlatformBridge::SetCustomUserPropertyLevel("total_round_level", PlayerProfile::TotalRound());
  MainGameStrategy::Instance().SendFuuuPercentageToVT();
}

}  // namespace game
