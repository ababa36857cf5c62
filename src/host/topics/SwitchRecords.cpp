/*
 * Keeps in local data what remote switches and unlock settings last said. The two plain switches
 * go through SaveSwitch, which compares with the stored record and reports a change, while the
 * unlock data of the journey and the daily challenge is overwritten whole, without comparison or
 * report.
 */
#include "host/beans/DailyChallenge.h"
#include "host/beans/Journey.h"
#include "host/beans/UnlockRecords.h"
#include "host/topics/VantorManager.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Reports.h"
#include "state/records/VTSwitch.h"

namespace game {

namespace {

// Remembers how a remote switch stands and reports each change of its mind.
void SaveSwitch(std::string_view key, std::string_view event, const std::string& now) {
  auto record = ManagerLocalData::GetTableData<VTSwitch>(key);
  // The first value seen is only stored: there is nothing to compare it with, so no event goes
  // out. An unchanged value writes nothing.
  if (!record) {
    ManagerLocalData::SetTable(key, VTSwitch{now});
  } else if (record->switchString != now) {
    record->switchString = now;
    // Counted before storing and reporting, so the event's Index already includes this change.
    ++record->changeCount;
    ManagerLocalData::SetTable(key, *record);
    Reports::Get().Event(event,
                         engine::Json::Object({{"StateChangeTo", now}, {"Index", record->changeCount}}));
  }
}

}  // namespace

void VantorManager::SaveMiniGameSwitch(const std::string& switchString) {
  SaveSwitch("MiniGameVTSwitch", "minigames_unlock_vt_state_change", switchString);
}

void VantorManager::SaveDailyChallengeSwitch(const std::string& switchString) {
  SaveSwitch("DailyChallengeVTSwitch", "DC_Unlock_VT_State_Change", switchString);
}

// The values fill the record by position, so their order must match the fields of
// JourneyVTUnlockData.
void VantorManager::SaveJourneyVTUnlockData(const JourneyGeneralSettingsVtConfig& vtConfig) {
  ManagerLocalData::SetTable(
      JourneyVTUnlockData::key,
      JourneyVTUnlockData{vtConfig.events_switch, vtConfig.main_game_round_count,
                          vtConfig.main_game_bestscore, vtConfig.LtSession, vtConfig.ActiveDay});
  ManagerLocalData::SaveData();
}

// Filled by position as well; play_expired_challenge comes last here, where the journey has its
// session and day conditions.
void VantorManager::SaveDcVTUnlockData(const LevelSystemVTConfig& levelConfig) {
  ManagerLocalData::SetTable(
      DailyChallengeVTUnlockData::key,
      DailyChallengeVTUnlockData{levelConfig.daily_challenge_switch, levelConfig.main_game_round_count,
                                 levelConfig.main_game_bestscore, levelConfig.play_expired_challenge});
  ManagerLocalData::SaveData();
}

}  // namespace game
