#include "modes/journey/JourneyRound.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/Tools.h"
#include "base/DateTime.h"
#include "base/Log.h"
#include "board/round/AdBreak.h"
#include "board/round/LastItemLight.h"
#include "host/PlatformBridge.h"
#include "host/neighbours/Screens.h"
#include "modes/collection/CollectionRegistry.h"
#include "modes/journey/InsertedRound.h"
#include "modes/journey/JourneyProgress.h"
#include "modes/journey/JourneyReports.h"
#include "modes/journey/JourneyRules.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "state/scores/RoundScore.h"

using engine::Json;

namespace game {

namespace {

JourneyProgress& Way() { return JourneyProgress::Instance(); }

AdPlace PlaceOf(JourneyAdMoment moment, bool isWon) {
  if (moment == JourneyAdMoment::LevelLeft) return AdPlace::JourneyLevelLeft;
  if (moment == JourneyAdMoment::Replay) return AdPlace::JourneyLevelReplay;
  return isWon ? AdPlace::JourneyLevelPassed : AdPlace::JourneyLevelFailed;
}

bool MayComeThen(const JourneyRules::AdPlaces& places, JourneyAdMoment moment, bool isWon) {
  if (moment == JourneyAdMoment::LevelLeft) return places.left == "on";
  if (moment == JourneyAdMoment::Replay) return places.replay == "on";
  return (isWon ? places.won : places.lost) == "on";
}

}  // namespace

void JourneyRound::Load() {
  for (StoredValue<int>* value : {&_entered, &_starts, &_won, &_hasPlayedToday, &_daysPlayed}) value->Load();
  hardness.Load();
}

bool JourneyRound::Begin(int index, bool isReplay) {
  const JourneyMapDataItem* level = Way().content.Levels().At(index);
  if (!level) engine::Log::Error("data_level 配置表 有问题");
  std::optional<LevelGoal> goal = level ? PlayedJourneyLevel::GoalOf(*level) : std::nullopt;
  if (!goal) return false;
  InsertedRound::Instance().End();
  GoalLevel::Choose("Journey");
  RoundScore::Instance().BeginLevel();
  played.Begin(std::move(*goal), _entered != Way().CurLevel(), isReplay);
  _entered.Set(Way().CurLevel());
  if (level->mapDataAbove && level->mapDataBelow)
    played.QueueRows(*level->mapDataAbove, *level->mapDataBelow);
  CountStart();
  return true;
}

void JourneyRound::CountDay() {
  if (_hasPlayedToday == 0) {
    _hasPlayedToday.Set(1);
    _daysPlayed.Add(1);
  }
  Way().mapWelcome.BeginAnew();
}

void JourneyRound::CountStart() {
  CountDay();
  std::vector<int>& active = _active.Get();
  if (std::ranges::count(active, Way().CurJourneyId()) == 0) {
    active.push_back(Way().CurJourneyId());
    _active.StoreAlways();
  }
  PlayerProfile::AddJourneyLevelCount();
  _starts.Add(1);
  ManagerLocalData::SaveData();

  JourneyReports::Tell("Event_Level_Start",
                       Json::Object({{"StartTimes", _starts.Get()},
                                     {"LevelMode", "regular"},
                                     {"LevelTargetType", played.TypeName()},
                                     {"AudienceAbilityGrade", PlayerProfile::AudienceAbilityGrade()},
                                     {"FuuuScriptID", played.Script()}}),
                       Way().CurLevel());
  TellStart();
}

void JourneyRound::TellStart() {
  if (Way().CurLevel() == 1) JourneyReports::Took(JourneyReports::Step::EnteredLevel1);
  if (Way().CurLevel() == 2) JourneyReports::Took(JourneyReports::Step::EnteredLevel2);
  if (PlayerProfile::IsFirstStartJourneyLevel()) {
    if (Way().CurJourneyId() == 1)
      PlatformBridge::SetCustomUserPropertyLevel("journey_chapter1_levels", Way().CurLevel());
    if (Way().CurJourneyId() == 2)
      PlatformBridge::SetCustomUserPropertyLevel("journey_chapter2_levels", Way().CurLevel());
    PlayerProfile::SetFirstStartJourneyLevel(false);
    PlatformBridge::SetCustomUserPropertyLevel("journey_sum_pass_levels", _won);
  }
  if (Way().IsAtFirstLevel()) Reports::Get().RuleEvent("journey_1st_level_start");
  Reports::Get().RuleEvent("journey_level_start");
}

bool JourneyRound::IsGoalRead() const { return isGoalShown && !Screens::Get().IsOpen("LevelStartDialog"); }

void JourneyRound::Won() {
  LastItemLight::Instance().End();
  played.End(LevelEnd::Win);
  TellRules(true);
  if (Way().CurLevel() == 1) JourneyReports::Took(JourneyReports::Step::PassedLevel1);
  if (Way().CurLevel() == 2) JourneyReports::Took(JourneyReports::Step::PassedLevel2);
  if (Way().IsAtFirstLevel()) Reports::Get().RuleEvent("journey_1st_level_win");
  if (int gift = Way().GiftOf(Way().CurLevel())) CollectionRegistry::Instance().Collect(gift);
  _won.Add(1);
  _starts.Set(0);
  hardness.Won();
  Way().LevelPassed();
  ManagerLocalData::SaveData();
}

void JourneyRound::Lost() {
  LastItemLight::Instance().End();
  played.End(LevelEnd::Fail);
  TellRules(false);
  hardness.Lost();
}

void JourneyRound::GivenUp() {
  LastItemLight::Instance().End();
  played.End(LevelEnd::Replay);
  Reports::Get().RuleEvent("journey_level_fail");
  hardness.Lost();
}

void JourneyRound::TellRules(bool isWon) const {
  Reports& reports = Reports::Get();
  std::string seconds = Tools::ToString(played.figures.seconds),
              slides = std::to_string(played.figures.slides);
  reports.RuleEvent(isWon ? "journey_level_win" : "journey_level_fail");
  reports.RuleEvent("journey_total_time_per_round", seconds);
  reports.RuleEvent("journey_total_slide_per_round", slides);
  if (!isWon) return;
  reports.RuleEvent("journey_level_pass_time", seconds);
  reports.RuleEvent("journey_level_pass_step", slides);
}

Ads::Permission JourneyRound::TakeAdTurn(JourneyAdMoment moment, bool isWon) {
  const JourneyRules::AdPlan& plan = journeyRules->ads.plan;
  int level = Way().CurLevel() - (isWon ? 1 : 0);  // after a won one the player already stands on the next
  bool hasStarted = Way().CurJourneyId() != 1 || level >= plan.firstLevel;
  int64_t now = engine::DateTime::Now().Stamp();
  bool isCool = (now - PlayerProfile::JourneyInterstitialCoolTime()) / 1000 > plan.pause;
  bool isPlanned = MayComeThen(plan.places, moment, isWon);
  LogHelper::LogFormat("IsShouldShowInterstitial coolTimeFlag: {} startTimeFlag: {} entrancePlanFlag: {}",
                       isCool, hasStarted, isPlanned);

  if (!isPlanned) return {false, "switch_off"};
  if (!hasStarted) return {false, "new_protect"};
  if (!isCool) return {false, "cool_time"};
  PlayerProfile::SetJourneyInterstitialCoolTime(now);
  return {true, "probability"};
}

void JourneyRound::ShowAd(JourneyAdMoment moment, bool isWon, std::function<void()> over) {
  AdBreak::Before(TakeAdTurn(moment, isWon), PlaceOf(moment, isWon), "events", std::move(over));
}

}  // namespace game
