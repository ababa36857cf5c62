/*
 * Reads the remote topics for the journey, its mini games and the daily challenge into records.
 * Where a field has a built-in default, it is set first and Read may then lay the delivered value
 * over it. In the two configurations that decide whether a mode is unlocked, Freeze finally puts
 * saved conditions on top. Reading these two has effects outside the record as well: unlock steps
 * are reported, and the daily challenge switch goes to the platform.
 */
#include "host/PlatformBridge.h"
#include "host/beans/DailyChallenge.h"
#include "host/beans/FuuuScripts.h"
#include "host/beans/Journey.h"
#include "host/beans/MiniGameLevels.h"
#include "host/beans/UnlockRecords.h"
#include "host/topics/Topic.h"
#include "host/topics/VantorManager.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

// How hard each level of a map is, when the topic has no list of exactly that length.
const std::vector<int> hardness20{-6, -6, -3, -3, -5, -3, -3, -4, -3, -1, 0, -2, -1, 0, -1, 1, -2, -1, 0, 1};
const std::vector<int> hardness40{-6, -6, -3, -3, -3, 0, -3, 1, -1, -3, 0,  2, -1, 0,  1, 2,  -1, 0, -2, 2,
                                  2,  4,  -3, -2, 0,  3, -1, 1, 2,  4,  -1, 0, 0,  -2, 3, -1, 0,  1, 2,  4};
const std::vector<int> hardness60{-6, -5, -4, -3, -3, 0, -3, 1, -1, 0, -1, -3, 3, -1, 1,  3, -1, 0, -2, 5,
                                  2,  4,  -1, 0,  6,  0, -1, 3, 2,  1, -1, 4,  2, 6,  -1, 1, 1,  4, 0,  0,
                                  4,  8,  -1, -1, 3,  2, 3,  2, 6,  2, -1, 2,  4, 8,  0,  6, 2,  4, 5,  10};

// A list of the wrong length is replaced whole, not padded or cut: 19 values for a map of 20
// levels give all of hardness20. So there is one entry for each level.
void TakeUnlessAsLong(std::vector<int>& list, const std::vector<int>& builtIn) {
  if (list.size() != builtIn.size()) list = builtIn;
}

// The first conditions under which a mode was on stay in force.
void Freeze(JourneyGeneralSettingsVtConfig& config) {
  // Saved conditions replace the delivered ones, the switch included. Only these five fields are
  // restored; the rest of the config stays as the topic has it.
  if (auto frozen = ManagerLocalData::GetTableData<JourneyVTUnlockData>(JourneyVTUnlockData::key)) {
    config.events_switch = frozen->EventSwitch;
    config.main_game_round_count = frozen->MainGameRoundCount;
    config.main_game_bestscore = frozen->MainGameBestScore;
    config.LtSession = frozen->LtSession;
    config.ActiveDay = frozen->ActiveDay;
  } else if (config.events_switch) {
    // Reached only with the switch on and nothing saved. While the mode has stayed off, each read
    // takes the topic's newest conditions.
    VantorManager::SaveJourneyVTUnlockData(config);
  }
}
// The same pattern for the daily challenge, whose switch is a text: only "on" saves the
// conditions. play_expired_challenge is frozen too, whereas NewUserLevelStrategy goes on following
// the topic.
void Freeze(LevelSystemVTConfig& config) {
  if (auto frozen =
          ManagerLocalData::GetTableData<DailyChallengeVTUnlockData>(DailyChallengeVTUnlockData::key)) {
    config.daily_challenge_switch = frozen->DcSwitch;
    config.main_game_round_count = frozen->MainGameRoundCount;
    config.main_game_bestscore = frozen->MainGameBestScore;
    config.play_expired_challenge = frozen->PlayExpiredChallenge;
  } else if (config.daily_challenge_switch == "on") {
    VantorManager::SaveDcVTUnlockData(config);
  }
}

}  // namespace

// --- the journey ---

JourneyGeneralSettingsVtConfig VantorManager::GetJourneyGeneralSettingsVtConfig() {
  Topic topic("topic-8lk9ijstx");
  JourneyGeneralSettingsVtConfig config{.events_switch = topic.Flag("events_switch"),
                                        .main_game_round_count = 25,
                                        .main_game_bestscore = 10000,
                                        .CaseId = topic.CaseId()};
  // The presets of 25 rounds and a best score of 10000 stand unless Read replaces them.
  topic.Read("events_unlock_condition/unlock_condition/main_game_round_count", config.main_game_round_count);
  topic.Read("events_unlock_condition/unlock_condition/main_game_bestscore", config.main_game_bestscore);
  topic.Read("events_unlock_condition/unlock_condition/lt_session", config.LtSession);
  topic.Read("events_unlock_condition/unlock_condition/active_day", config.ActiveDay);
  topic.Read("events_setting", config.JourneySetting);
  topic.Read("events_ad_strategy", config.Interstitial);
  // This comes before Freeze, so the topic's own switch decides about the reports, not the saved
  // one.
  if (config.events_switch) {
    Journey::Get().ReportUnlockStep(JourneyUnlockStep::GetVTUnlockConfig);
    Reports::Get().RuleEvent("events_get_vt_unlock_config");
  }
  // Must follow the reads: one made later could overwrite the saved conditions.
  Freeze(config);
  return config;
}

JourneyLevelBaseDifficultyBean VantorManager::GetJourneyLevelBaseDifficultyBean() {
  Topic topic("topic-8qfubt6j0");
  JourneyLevelBaseDifficultyBean bean{
      .LvConfigVersion = static_cast<int>(topic.Number("lv_config_version", 0)), .CaseId = topic.CaseId()};
  topic.Read("lv_base_difficulty", bean.LvBaseDifficulty);
  return bean;
}

JourneySingleLvDifficultyBean VantorManager::GetJourneySingleLvDifficultyBean() {
  Topic topic("topic-8qfuiyo42");
  JourneySingleLvDifficultyBean bean{.CaseId = topic.CaseId()};
  topic.Read("single_lv_control", bean.SingleLvControl);
  return bean;
}

JourneyMultipleLvDifficultyBean VantorManager::GetJourneyMultipleLvDifficultyBean() {
  Topic topic("topic-8qfuhudv1");
  JourneyMultipleLvDifficultyBean bean{.CaseId = topic.CaseId()};
  topic.Read("macro_control", bean.MacroControl);
  // Checked after the read, so an empty list is covered as well as one of the wrong length.
  // VantorConfig::GetLevelFuuuTargetByLevelCount picks among the three by 20, 40 or 60 levels.
  TakeUnlessAsLong(bean.MacroControl.LvFuuuTarget1, hardness20);
  TakeUnlessAsLong(bean.MacroControl.LvFuuuTarget2, hardness40);
  TakeUnlessAsLong(bean.MacroControl.LvFuuuTarget3, hardness60);
  topic.Read("micro_control", bean.MicroControl);
  return bean;
}

// The journey's scripts arrive in a shape of their own and are rewritten, in the same order, into
// the FuuuStrategy that the daily challenge also uses. The strings can be moved out because
// delivered is local.
FuuuStrategy VantorManager::GetJourneyFuuuStrategy() {
  Topic topic("topic-8put02hyu");
  JourneyFuuuStrategy delivered;
  topic.Read("script_list", delivered);
  FuuuStrategy strategy{.CaseId = topic.CaseId()};
  for (auto& script : delivered.ScriptList)
    strategy.fuuu_script_list.push_back({std::move(script.ScriptID), std::move(script.ScriptConfig)});
  return strategy;
}

// The case id belongs to the topic, not to its golden_block entry, so it is fetched on its own;
// VantorConfig::JourneySpecialBlockStrategy stores it next to the record.
int VantorManager::GeJourneySpecialBlockStrategyCaseId() { return Topic("topic-8uriqokad").CaseId(); }
JourneySpecialBlockStrategy VantorManager::GetJourneySpecialBlockStrategy() {
  return Topic("topic-8uriqokad").Whole<JourneySpecialBlockStrategy>("golden_block");
}

JourneyMultiGamePlayStrategy VantorManager::GeJourneyMultiGamePlayStrategy() {
  Topic topic("topic-8yyx9xk5o");
  JourneyMultiGamePlayStrategy strategy{.MiniGameSwitch = topic.Flag("minigame_switch")};
  topic.Read("minigame_unlocked_type", strategy.MiniGameUnlockedType);
  topic.Read("minigame_show_strategy", strategy.MiniGameShowStrategy);
  topic.Read("general_play_strategy", strategy.GeneralPlayStrategy);
  return strategy;
}
MiniGameLvGrowthDifficulty VantorManager::GetJourneyMiniGameContentRescue() {
  return Topic("topic-8yyxm6qsp").Whole<MiniGameLvGrowthDifficulty>("lv_difficulty_strategy");
}

// --- the daily challenge ---

LevelSystemVTConfig VantorManager::GetLevelSystemVTConfig() {
  Topic topic("topic-8kiwr54pb");
  LevelSystemVTConfig config{
      .daily_challenge_switch = topic.Text("dc_switch/dc_switch", "off"),
      .main_game_round_count = 10,
      .main_game_bestscore = 15000,
      .play_expired_challenge = topic.Text("calendar_mode/play_expired_challenge", "off"),
      .CaseId = topic.CaseId()};
  // The phone hears how the switch stands now, the game how it stood when the player first saw it on.
  SaveDailyChallengeSwitch(config.daily_challenge_switch);
  // Has to run before Freeze, which may change daily_challenge_switch to the saved value.
  PlatformBridge::SetDailyChallengeSwitch(config.daily_challenge_switch == "on");
  topic.Read("unlock_condition/unlock_condition/main_game_round_count", config.main_game_round_count);
  topic.Read("unlock_condition/unlock_condition/main_game_bestscore", config.main_game_bestscore);
  topic.Read("new_user_level_strategy", config.NewUserLevelStrategy);
  // Last, so that no read can undo the saved conditions.
  Freeze(config);
  return config;
}

// The caller names the topic, as records of this kind may come from several; Cached can keep the
// id together with the reader.
DCAudienceBaseDifficulty VantorManager::GetDcAudienceBaseDifficulty(std::string_view topicId) {
  return Topic(topicId).Whole<DCAudienceBaseDifficulty>("difficulty_list");
}
DCGoldenBlockStrategy VantorManager::GetDcGoldenBlockStrategy(std::string_view topicId) {
  return Topic(topicId).Whole<DCGoldenBlockStrategy>("golden_block_strategy");
}
FuuuStrategy VantorManager::GetFuuuStrategy(std::string_view topicId) {
  return Topic(topicId).Whole<FuuuStrategy>("fuuu_script_list");
}
DCSingleLevelRhythmControl VantorManager::GetDcSingleLevelRhythmControl() {
  // Both halves come from one topic and fill the result by position, macro before micro.
  Topic topic("topic-8kgbynvma");
  return {topic.Whole<DCMacroControl>("macro_control"), topic.Whole<DCMicroControl>("micro_control")};
}
DCSpecialLevelVtConfig VantorManager::GetDcSpecialLevelVtConfig(std::string_view topicId) {
  return {Topic(topicId).Whole<SpecialLevelDifficultyStrategy>("special_level_difficulty_strategy")};
}
JourneySpecialBlockStrategy VantorManager::GetDcSpecialBlockStrategy() {
  // The same record type and key as the journey's special blocks, from another topic.
  return Topic("topic-8w5znyi7t").Whole<JourneySpecialBlockStrategy>("golden_block");
}

}  // namespace game
