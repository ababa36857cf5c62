/*
 * Keeps the records that are read again up to date and tells which experiment groups the player is
 * in. The mini game list takes the most work: numbers for non-organic installs are laid over the
 * cached record, and an update then puts the settings frozen in local data on top. These steps
 * change the shared record in place, so whoever holds it sees them.
 */
#include "host/topics/VantorConfig.h"

#include <algorithm>

#include "host/PlatformBridge.h"
#include "host/beans/DailyChallenge.h"
#include "host/beans/FuuuScripts.h"
#include "host/beans/Journey.h"
#include "host/beans/MiniGameList.h"
#include "host/beans/UnlockRecords.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/InstallSource.h"
#include "state/neighbours/Reports.h"

namespace game {

// --- read again ---

void VantorConfig::UpdateLevelSystemVTConfig() { LevelSystemVTConfig.Refresh(); }

// --- which groups of experiments the player is in ---

namespace {

template <class T>
int CaseOf(const Cached<T>& record) {
  // Peek only looks at what is already held, so asking for the group doesn't fetch the topic; 0
  // means there is no record yet.
  return record.Peek() ? record.Peek()->CaseId : 0;
}

}  // namespace

int VantorConfig::GetJourneyVTCaseId() const { return CaseOf(JourneyGeneralSettingsVtConfig); }
int VantorConfig::GetJourneySingleLvDifficultyBeanCaseId() const {
  return CaseOf(JourneySingleLvDifficultyBean);
}
int VantorConfig::GetJourneyMultipleLvDifficultyBeanCaseId() const {
  return CaseOf(JourneyMultipleLvDifficultyBean);
}
int VantorConfig::GetJourneyLevelBaseDifficultyBeanCaseId() const {
  return CaseOf(JourneyLevelBaseDifficultyBean);
}
int VantorConfig::GetJourneyFuuuStrategyCaseId() const { return CaseOf(JourneyFuuuStrategy); }
int VantorConfig::GetLevelSystemVTCaseId() const { return CaseOf(LevelSystemVTConfig); }

// --- the mini games ---

const std::shared_ptr<MiniGameListStrategy>& VantorConfig::GetMiniGameListStrategy() {
  auto& list = _miniGameList();
  // The install source is tested first, so organic players never cause the customised record to be
  // fetched here.
  if (InstallSource::Get().IsNonOrganic() && MiniGameCustomisedStrategy()->customised_switch == "on")
    CustomiseMiniGameList();
  return list;
}

// The order matters: refresh, customise, then freeze or restore. When the settings are frozen for
// the first time, they therefore include the customised numbers.
void VantorConfig::UpdateMiniGameListStrategy() {
  _miniGameList.Refresh();
  auto& list = *_miniGameList();
  if (InstallSource::Get().IsNonOrganic()) {
    MiniGameCustomisedStrategy.Refresh();
    if (MiniGameCustomisedStrategy()->customised_switch != "off") CustomiseMiniGameList();
  }
  // The first settings under which the mini games were on stay in force.
  if (auto frozen = ManagerLocalData::GetTableData<MiniGameVTUnlockData>(MiniGameVTUnlockData::key)) {
    // Only these three come from the frozen record; the rest of the list, such as the two
    // default_add values, follows the refreshed configuration.
    list.function_switch = frozen->FunctionSwitch;
    list.chapter_notice_unlock.notice_num = frozen->NoticeNum;
    list.chapter_notice_unlock.unlock_num = frozen->UnlockNum;
  } else if (list.function_switch == "on") {
    SaveMiniGameVTUnlockData(list);
  }
}

// Overwrites whatever was frozen before. UpdateMiniGameListStrategy calls it only while nothing is
// frozen and the switch is "on".
void VantorConfig::SaveMiniGameVTUnlockData(const MiniGameListStrategy& miniGameListStrategy) {
  ManagerLocalData::SetTable(MiniGameVTUnlockData::key,
                             MiniGameVTUnlockData{miniGameListStrategy.function_switch,
                                                  miniGameListStrategy.chapter_notice_unlock.notice_num,
                                                  miniGameListStrategy.chapter_notice_unlock.unlock_num});
  ManagerLocalData::SaveData();
}

// Doesn't check the install source or the switch itself; both callers do so first. It replaces
// four unlock numbers and leaves function_switch as the list has it.
void VantorConfig::CustomiseMiniGameList() {
  auto& own = *MiniGameCustomisedStrategy();
  auto& unlock = _miniGameList()->chapter_notice_unlock;
  unlock.notice_num = own.notice_num;
  unlock.default_add_notice_ratio = own.default_add_notice_ratio;
  unlock.unlock_num = own.unlock_num;
  unlock.default_add_unlock_radio = own.default_add_unlock_radio;
}

}  // namespace game
