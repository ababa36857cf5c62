/*
 * Answers questions about the journey and the daily challenge from configuration records joined
 * with the player's counters in PlayerProfile. Lookups by level count, index or grade give an
 * empty value, -1 or null when nothing fits. TakeInterstitialTurn is more than a question: a
 * granted turn writes the cool time. UpdateJourneyGeneralSettingsVtConfig reads the journey
 * settings anew at once, and later answers come from the new record.
 */
#include <algorithm>

#include "base/DateTime.h"
#include "host/PlatformBridge.h"
#include "host/beans/DailyChallenge.h"
#include "host/beans/Journey.h"
#include "host/topics/VantorConfig.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"

namespace game {

// --- the journey ---

void VantorConfig::UpdateJourneyGeneralSettingsVtConfig() {
  Journey::Get().ReportUnlockStep(JourneyUnlockStep::VtUpdateAvailable);
  JourneyGeneralSettingsVtConfig.Refresh();
}

const std::shared_ptr<JourneySpecialBlockStrategy>& VantorConfig::JourneySpecialBlockStrategy() {
  // Peek has to come before the call below, which fills the cache: the case id is fetched only
  // when the record is about to be read.
  if (!_journeySpecialBlocks.Peek())
    _journeySpecialBlockStrategyCaseId = VantorManager::GeJourneySpecialBlockStrategyCaseId();
  return _journeySpecialBlocks();
}

bool VantorConfig::GetJourneySwitch() {
  auto& settings = *JourneyGeneralSettingsVtConfig();
  // The limits are inclusive: with a main_game_round_count of 25, 25 rounds are enough.
  return settings.events_switch && PlayerProfile::TotalRound() >= settings.main_game_round_count &&
         PlayerProfile::BestScore() >= settings.main_game_bestscore &&
         PlayerProfile::ActiveDay() >= settings.ActiveDay &&
         PlayerProfile::LtSessionCount() >= settings.LtSession;
}

bool VantorConfig::GetJourneyToastShow() {
  auto& settings = *JourneyGeneralSettingsVtConfig();
  return settings.events_switch && settings.main_game_round_count > 0 && Journey::Get().CurJourneyId() == 0;
}

bool VantorConfig::IsColdStartShowJourney() {
  return JourneyGeneralSettingsVtConfig()->JourneySetting.ColdstartEnterMap == "on";
}
bool VantorConfig::IsHaveDisLikeEnterMapStrategy() {
  return JourneyGeneralSettingsVtConfig()->JourneySetting.ColdStartEnterDislikeConfig.has_value();
}
int VantorConfig::GetNotPlaySessionCount() {
  auto& dislike = JourneyGeneralSettingsVtConfig()->JourneySetting.ColdStartEnterDislikeConfig;
  // 0 also stands for a missing config; IsHaveDisLikeEnterMapStrategy tells the two apart.
  return dislike ? dislike->SessionsNotPlayed : 0;
}
int VantorConfig::GetNotOpenMapCd() {
  auto& dislike = JourneyGeneralSettingsVtConfig()->JourneySetting.ColdStartEnterDislikeConfig;
  return dislike ? dislike->SessionsNotEnterCd : 0;
}
const std::string& VantorConfig::GetJourneyUnlockMode() {
  return JourneyGeneralSettingsVtConfig()->JourneySetting.EventsUnlockMode;
}

// Checks plan, start and cool time, logs all three, then names the first that failed, in that
// order. A true result has already started the next cool time, so asking twice for one chance uses
// up the turn.
std::pair<bool, std::string> VantorConfig::TakeInterstitialTurn(eJourneyInterstitalEntrance entrance,
                                                                bool isSuccess) {
  auto& strategy = JourneyGeneralSettingsVtConfig()->Interstitial.InterstitialStrategy;
  auto isPlanned = [&] {
    switch (entrance) {
      case eJourneyInterstitalEntrance::LevelQuit:
        return strategy.show_chances.LevelQuit == "on";
      case eJourneyInterstitalEntrance::Replay:
        return strategy.show_chances.replay == "on";
      case eJourneyInterstitalEntrance::LevelEnd:
        return (isSuccess ? strategy.show_chances.LevelPass : strategy.show_chances.LevelFailed) == "on";
    }
    return false;
  };
  // The first journey's first levels are free of ads. After a won level the player already stands on the
  // next.
  auto& journey = Journey::Get();
  // Winning level 3 moves CurLevel to 4; taking 1 off gives 3 again, so a first_show_level of 3
  // allows the ad after level 3 whether it was won or lost. Journey ids other than 1 skip this
  // test.
  bool hasStarted =
      journey.CurJourneyId() != 1 || journey.CurLevel() - (isSuccess ? 1 : 0) >= strategy.first_show_level;
  int64_t now = engine::DateTime::Now().Stamp();
  // The comparison is strict: 60000 between the stamps gives 60, which does not pass a
  // cooldown_time of 60.
  bool isCool = (now - PlayerProfile::JourneyInterstitialCoolTime()) / 1000 > strategy.cooldown_time;
  bool planned = isPlanned();
  LogHelper::LogFormat("TakeInterstitialTurn coolTimeFlag: {} startTimeFlag: {} entrancePlanFlag: {}", isCool,
                       hasStarted, planned);

  if (!planned) return {false, "switch_off"};
  if (!hasStarted) return {false, "new_protect"};
  if (!isCool) return {false, "cool_time"};
  PlayerProfile::SetJourneyInterstitialCoolTime(now);
  return {true, "probability"};
}

std::vector<int> VantorConfig::GetFuuuTargetAdjustAddListByLevelId(int levelId, int levelCount) {
  auto& control = JourneySingleLvDifficultyBean()->SingleLvControl;
  auto& special = control.SpecialFuuuTargetAdjustAdd;
  auto holds = [&](const SpecialFuuuTargetAdjustAddItem& levels) {
    return std::ranges::find(levels.LevelId, levelId) != levels.LevelId.end();
  };
  // The special lists count only on maps of 60 levels, and Easy wins if a level stands in both. A
  // level listed in Easy gets the base list when levelCount is 40.
  if (levelCount == 60 && holds(special.Easy)) return special.Easy.FuuuTargetAdjustAdd;
  if (levelCount == 60 && holds(special.SuperHard)) return special.SuperHard.FuuuTargetAdjustAdd;
  return control.BaseFuuuTargetAdjustAdd;
}

std::vector<int> VantorConfig::GetLevelFuuuTargetByLevelCount(int levelCount) {
  // Only 20, 40 and 60 levels have targets, and GetJourneyMultipleLvDifficultyBean gives each list
  // exactly that length. Another count yields an empty list.
  auto& control = JourneyMultipleLvDifficultyBean()->MacroControl;
  if (levelCount == 60) return control.LvFuuuTarget3;
  if (levelCount == 40) return control.LvFuuuTarget2;
  return levelCount == 20 ? control.LvFuuuTarget1 : std::vector<int>();
}

std::pair<int, std::vector<int>> VantorConfig::GetContinuePassStrategy() {
  auto& pass = JourneyMultipleLvDifficultyBean()->MicroControl.ContinuePass;
  return {pass.ContinuePassTimes, pass.ContinuePassFuuuTargetAdjustAdd};
}
std::pair<int, std::vector<int>> VantorConfig::GetContinueFailStrategy() {
  auto& fail = JourneyMultipleLvDifficultyBean()->MicroControl.ContinueFail;
  return {fail.ContinueFailTimes, fail.ContinueFailFuuuTargetAdjustAdd};
}

// --- the daily challenge ---

Audience_base_difficulty_listItem VantorConfig::GetAudienceBaseDifficultyListItem(EGameType gameType) {
  if (gameType != EGameType::DailyChallenge) return {};
  auto& rows = DcAudienceBaseDifficulty()->audience_base_difficulty_list;
  if (PlatformBridge::isDebug()) {
    // The tester's number counts from 1, so 2 picks rows[1]. A number outside the table, 0
    // included, falls through to the player's grade.
    int chosen = DailyChallenge::Get().TesterDifficulty();
    if (chosen >= 1 && static_cast<size_t>(chosen) <= rows.size())
      return rows[static_cast<size_t>(chosen) - 1];
  }
  int grade = PlayerProfile::AudienceAbilityGrade();
  // The first row that lists the grade wins; if none does, a default item is returned.
  for (auto& row : rows)
    if (std::ranges::find(row.audience_grade_range, grade) != row.audience_grade_range.end()) return row;
  return {};
}

int VantorConfig::GetNewUserLevelByIndex(int index) {
  auto& levels = LevelSystemVTConfig()->NewUserLevelStrategy.fixed_level;
  return index < 0 || static_cast<size_t>(index) >= levels.size() ? -1 : levels[static_cast<size_t>(index)];
}
// The pointer leads into the configuration record, so it must not be kept beyond that record's
// life. Null means there is no list at this index.
const std::vector<int>* VantorConfig::GetNewUserFuuuListByIndex(int index) {
  auto& rhythms = LevelSystemVTConfig()->NewUserLevelStrategy.fuuu_rhythm_list;
  return index < 0 || static_cast<size_t>(index) >= rhythms.size() ? nullptr
                                                                   : &rhythms[static_cast<size_t>(index)];
}

}  // namespace game
