#include "host/topics/VantorConfig.h"

#include <algorithm>

#include "host/PlatformBridge.h"
#include "host/beans/Ability.h"
#include "host/beans/BestScore.h"
#include "host/beans/DailyChallenge.h"
#include "host/beans/Difficulty.h"
#include "host/beans/FuuuScripts.h"
#include "host/beans/GoldOffer.h"
#include "host/beans/Guide.h"
#include "host/beans/Journey.h"
#include "host/beans/MiniGameList.h"
#include "host/beans/SecondChance.h"
#include "host/beans/UnlockRecords.h"
#include "host/neighbours/Texts.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/InstallSource.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

constexpr std::string_view noPreviewKey = "DONT_SHOW_GOLD_PREVIEW_ANIMATION";

}  // namespace

// --- read again ---

void VantorConfig::UpdateBestScoreStrategy() { GetBestScoreStrategy.Refresh(); }
void VantorConfig::UpdateLevelSystemVTConfig() { LevelSystemVTConfig.Refresh(); }
void VantorConfig::UpdateAudienceAbilityGradeStrategyConfig() {
  AudienceAbilityGradeStrategyConfig.Refresh();
}

// --- which groups of experiments the player is in ---

namespace {

template <class T>
int CaseOf(const Cached<T>& record) {
  return record.Peek() ? record.Peek()->CaseId : 0;
}

}  // namespace

int VantorConfig::GetDifficultyStrategyCaseId() { return DifficultyStrategyConfig()->case_id; }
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
int VantorConfig::GetJourneySecondChanceStrategyCaseId() const { return CaseOf(JourneySecondChanceStrategy); }

// --- lessons ---

const std::string& VantorConfig::GetTutorialStrategy() { return TutorialStrategy()->tutorial_version; }

bool VantorConfig::ShouldShowGuide(int targetId) {
  auto& strategy = *TutorialStrategy();
  auto& scenes = strategy.guide_scene_list;
  return strategy.tutorial_version != "simple" &&
         std::ranges::find(scenes, targetId, &GuideSceneListItem::id) != scenes.end();
}

std::string VantorConfig::GetGuideTip(int targetId) {
  constexpr std::string_view tips[]{"110015", "110016", "110017", "110018", "110019", "110020"};
  return Texts::Get().GetString(targetId >= 2 && targetId <= 6 ? tips[targetId - 1] : tips[0]);
}

// --- the gold block's offer ---

// A player who takes the offers anyway is asked at once. That is judged a single time, when `popup_num`
// offers have been made.
bool VantorConfig::DecideGoldPreview(const std::vector<int>* goldClearBlocks) {
  constexpr std::string_view topic = "topic-8ewa4vwjj",
                             likesVideos = "first_trigger_adpopup_no_animation_like_rv";
  auto& config = *GoldBlockTriggerConfig();
  if (config.animation_show == "off") return false;
  if (config.animation_show != "on") return config.goldblock_noAD_animation_switch;
  bool isSettled = ManagerLocalData::GetIntData(noPreviewKey) != 0;
  if (!goldClearBlocks || std::ssize(*goldClearBlocks) < config.block_num_min) {
    Reports::Get().TopicEvent(topic, "first_trigger_adpopup_no_animation_block_num_few");
    if (isSettled) Reports::Get().TopicEvent(topic, likesVideos);
    return false;
  }
  if (!isSettled) {
    int offers = PlayerProfile::GoldPopupCount();
    if (offers != config.popup_num) return true;
    float taken = offers == 0
                      ? 0
                      : static_cast<float>(PlayerProfile::GoldPopupClickCount()) / static_cast<float>(offers);
    if (taken <= config.popup_ctr) return true;
    ManagerLocalData::SetIntData(noPreviewKey, 1);
    ManagerLocalData::SaveData();
  }
  Reports::Get().TopicEvent(topic, likesVideos);
  return false;
}

// --- the mini games ---

const std::shared_ptr<MiniGameListStrategy>& VantorConfig::GetMiniGameListStrategy() {
  auto& list = _miniGameList();
  if (InstallSource::Get().IsNonOrganic() && MiniGameCustomisedStrategy()->customised_switch == "on")
    CustomiseMiniGameList();
  return list;
}

void VantorConfig::UpdateMiniGameListStrategy() {
  _miniGameList.Refresh();
  auto& list = *_miniGameList();
  if (InstallSource::Get().IsNonOrganic()) {
    MiniGameCustomisedStrategy.Refresh();
    if (MiniGameCustomisedStrategy()->customised_switch != "off") CustomiseMiniGameList();
  }
  // The first settings under which the mini games were on stay in force.
  if (auto frozen = ManagerLocalData::GetTableData<MiniGameVTUnlockData>(MiniGameVTUnlockData::key)) {
    list.function_switch = frozen->FunctionSwitch;
    list.chapter_notice_unlock.notice_num = frozen->NoticeNum;
    list.chapter_notice_unlock.unlock_num = frozen->UnlockNum;
  } else if (list.function_switch == "on") {
    SaveMiniGameVTUnlockData(list);
  }
}

void VantorConfig::SaveMiniGameVTUnlockData(const MiniGameListStrategy& miniGameListStrategy) {
  ManagerLocalData::SetTable(MiniGameVTUnlockData::key,
                             MiniGameVTUnlockData{miniGameListStrategy.function_switch,
                                                  miniGameListStrategy.chapter_notice_unlock.notice_num,
                                                  miniGameListStrategy.chapter_notice_unlock.unlock_num});
  ManagerLocalData::SaveData();
}

void VantorConfig::CustomiseMiniGameList() {
  auto& own = *MiniGameCustomisedStrategy();
  auto& unlock = _miniGameList()->chapter_notice_unlock;
  unlock.notice_num = own.notice_num;
  unlock.default_add_notice_ratio = own.default_add_notice_ratio;
  unlock.unlock_num = own.unlock_num;
  unlock.default_add_unlock_radio = own.default_add_unlock_radio;
}

}  // namespace game
