#include "analytics/RoundReport.h"

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

#include "analytics/steps/FirstWeek.h"
#include "analytics/steps/LifetimeCounts.h"
#include "app/Tools.h"
#include "board/BoardModel.h"
#include "board/tools/ToolChest.h"
#include "host/PlatformBridge.h"
#include "host/beans/BestScore.h"
#include "host/beans/Growth.h"
#include "host/beans/Menus.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "state/scores/ScoreManager.h"
#include "strategy/GameStrategyManager.h"

namespace game {

using engine::Json;

namespace {

const GameStatus& Round() { return GameGlobals::CurGameStatus; }
std::string Word(bool isSo) { return isSo ? "true" : "false"; }

void Add(Json& report, std::initializer_list<std::pair<std::string_view, Json>> figures) {
  for (const auto& [name, figure] : figures) report.Set(name, figure);
}

void AddPlay(Json& report) {
  const GameStatus& round = Round();
  int score = PlayerProfile::CurScore();
  Add(report, {{"login_day", PlayerProfile::LoginDayNum()},
               {"score", score},
               {"best_score", PlayerProfile::BestScore()},
               {"is_new_best", Word(PlayerProfile::IsNewBest())},
               {"slides", round.SlideNumber},
               {"combos", round.ComboNumber},
               {"inning_time", Tools::ChinaRound(round.InningTime)},
               {"level", round.CurrentLevel},
               {"remove_frozen", round.RemoveFrozen},
               {"difficulty_stage", BoardModel::CurrentDifficulty(score)},
               {"clear_a", round.clearTypeA},
               {"clear_a2", round.clearTypeA2},
               {"clear_b", round.clearTypeB},
               {"clear_b2", round.clearTypeB2},
               {"clear_c", round.clearTypeC},
               {"die_to_life", round.DieToLifeCount},
               {"step_score", round.StepScore},
               {"all_clear", round.AllClearCount}});
}

void AddSpecialsAndOffers(Json& report) {
  const GameStatus& round = Round();
  Add(report, {{"special_bronze", round.SpecialBronze},
               {"special_gold", round.SpecialGold},
               {"gold_dialog", round.SpecialGoldDialog},
               {"gold_video", round.SpecialGoldVideo},
               {"gold_video_show", round.SpecialGoldVideoShow},
               {"score_at_gold_clear", round.ScoreWhenSpecialGoldClear},
               {"gold_ins_show", round.SpecialGoldInsShow},
               {"stones_made", round.StoneCountGenerate},
               {"stones_cleared", round.StoneCountClear},
               {"interstitial_show", Word(round.interstitialShow)},
               {"continue_should", Word(round.continueShould)},
               {"video_show", Word(round.videoShow)},
               {"video_rewarded", Word(round.videoReward == "success")},
               {"continue_show", Word(round.continueShow)},
               {"continue_click", Word(round.continueClk)}});
}

void AddPlayer(Json& report) {
  const GameStatus& round = Round();
  VantorConfig& config = VantorConfig::Instance();
  const GrowthLevelConfigTable& growth = config.GrowthLevelConfigTable();
  Add(report, {{"total_score", PlayerProfile::TotalScore()},
               {"total_round", PlayerProfile::TotalRound()},
               {"total_blocks", round.TotalBlockCount},
               {"removes", round.RemoveNumber},
               {"upwards", round.UpwardNumber},
               {"shake", config.GetShakeSwitch() ? "on" : "off"},
               {"shake_id", config.GetShakeESID()},
               {"shake_remove", round.RemoveShake},
               {"shake_combo", round.ComboShake},
               {"shake_gold", round.SpecialGoldShake},
               {"shake_blue_select", round.SpecialBlueSelectShake},
               {"shake_blue_split", round.SpecialBlueSplitShake},
               {"fit_count", round.SeriesFitCount},
               {"fit_num", round.SeriesFitNum},
               {"side_blank_rate", growth.default_difficulty_config.side_blank_rate},
               {"initial_line_height", growth.default_difficulty_config.initial_line_height},
               {"buff_ratio", growth.score.buff_ratio},
               {"reward_shows", PlayerProfile::RewardShowCount()},
               {"gold_popups", PlayerProfile::GoldPopupCount()},
               {"new_user_grade", PlayerProfile::NewUserAudienceAbilityGrade()},
               {"revive_used", round.UseSecondChanceCount},
               {"score_first_revive", round.ScoreWhenFirstShowSecondChance},
               {"revive_shown", round.ShowSecondChanceCount},
               {"revive_ctr", PlayerProfile::LikeAdRvCtrWhenOverWriteReviveSwitch()},
               {"difficulty_case", config.GetDifficultyStrategyCaseId()},
               {"tutorial", config.GetTutorialStrategy()}});
}

void AddStreaks(Json& report) {
  const GameStatus& round = Round();
  const GameStrategyManager& strategy = GameStrategyManager::Instance();
  Add(report, {{"script", strategy.GetScriptName()},
               {"target_reach", strategy.GetFuuuReachPercentage()},
               {"complexity", engine::ToJson(strategy.GetComplexityQueue())},
               {"elim_slides", round.EliminateBySlide.Times},
               {"elim_slide_max", round.EliminateBySlide.Max},
               {"elim_per_slide", PlayerProfile::TakeEliminateBySlide()},
               {"combo_slides", round.ComboBySlide.Times},
               {"combo_slide_max", round.ComboBySlide.Max},
               {"combo_per_slide", PlayerProfile::TakeComboBySlide()},
               {"combo_avg", PlayerProfile::TakeComboBySlideNumber()}});
}

void AddBests(Json& report) {
  const BestScoreStrategy& strategy = *VantorConfig::Instance().GetBestScoreStrategy();
  if (!strategy.Switch) return;
  auto best = [](BestScoreType period) { return ScoreManager::Instance().GetBestScoreByType(period); };
  Add(report, {{"best_case", strategy.caseId},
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
  PlayerProfile::RoundStartFrom(std::exchange(PlayerProfile::PendingRoundStartFrom, {}));
}

void AddToolChest(Json& report) {
  const GameStatus& round = Round();
  const TimeLimitedRewardConfig& chest = *VantorConfig::Instance().TimeLimitedRewardConfig();
  if (!chest.show_switch) return report.Set("box_off", -1);
  Add(report, {{"box_shows", round.CurRoundLimitRewardShowTimes},
               {"box_gets", round.CurRoundLimitRewardGetTimes},
               {"bomber", round.CurRoundLimitRewardGetTimesBomber},
               {"hammer", round.CurRoundLimitRewardGetTimesHammer},
               {"shuffle", round.CurRoundLimitRewardGetTimesShuffle},
               {"box_place", chest.box_show_location},
               {"box_mode", ToolChest::Instance().Mode()}});
}

// Once in the player's life: how many slides he needed after the lessons to clear his first row.
void TakeFirstClear(Json& report) {
  constexpr std::string_view isToldKey = "FirstEliminateSlideSent";
  if (!PlayerProfile::HaveEliminateBlock() || ManagerLocalData::GetIntData(isToldKey) != 0) return;
  int slides = PlayerProfile::FirstEliminateSlideNumber();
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
  bool isSpared = PlayerProfile::IsInGoldStrategy();
  report.Set("gold_strategy_day", isSpared ? PlayerProfile::GoldStrategyActiveDay() + 1 : 0);
  if (double taken = PlayerProfile::LikeAdRvCtr(); taken != -1) report.Set("like_ad_ctr", taken);
  TakeRoundStart(report);
  AddToolChest(report);
  TakeFirstClear(report);
  std::string_view hints = GameGlobals::HintSwitch ? "True" : "False";
  report.Set("hint", GameGlobals::RemoteHintSwitch ? hints : "none");
  return report;
}

}  // namespace

void RoundReport::Send() {
  const GameStatus& round = Round();
  Reports& reports = Reports::Get();
  reports.RoundPlayed(CountedRounds::AnyMode);
  reports.TimePlayed(CountedRounds::AnyMode, static_cast<int>(round.InningTime));
  reports.RuleEvent("round_inning_time", Tools::ToString(round.InningTime));
  if (round.SlideNumber < 1 && PlayerProfile::CurScore() < 1) return;

  reports.Event("Round_Over_State", Describe());
  reports.HostEvent("score_100", Json::Object({{"score", PlayerProfile::CurScore() / 100}}));
  reports.HostEvent("inning_15", Json::Object({{"time", Tools::ChinaRound(round.InningTime / 15)}}));
  reports.HostEvent("combo", Json::Object({{"combo", round.ComboNumber}}));
  reports.HostEvent("round", Json::Object({{"round", 1}}));
  LifetimeCounts::MainRoundOver();
  FirstWeek::RoundOver(round.InningTime);
  PlatformBridge::SetCustomUserPropertyDouble("total_round", PlayerProfile::TotalRound());
  PlatformBridge::SetCustomUserPropertyLevel("total_round_level", PlayerProfile::TotalRound());
  GameStrategyManager::Instance().SendFuuuPercentageToVT();
}

}  // namespace game
