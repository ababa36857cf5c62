#pragma once
#include <utility>

#include "app/Singleton.h"
#include "host/topics/Cached.h"
#include "host/topics/VantorManager.h"

namespace game {

enum class EGameType;
// The places of the journey where an ad may come between two screens.
enum class eJourneyInterstitalEntrance { LevelEnd, Replay, LevelQuit };
// The remote configuration as the game uses it. Each record is asked from the host once, on first use; only
// what is named here is ever read again. The rules that follow from the records are worked out here too, by
// subject in the files beside this one that end in Rules. Main thread only.
class VantorConfig : public Singleton<VantorConfig> {
 public:
  // --- the journey ---
  Cached<game::JourneyGeneralSettingsVtConfig> JourneyGeneralSettingsVtConfig{
      VantorManager::GetJourneyGeneralSettingsVtConfig};
  Cached<game::JourneySingleLvDifficultyBean> JourneySingleLvDifficultyBean{
      VantorManager::GetJourneySingleLvDifficultyBean};
  Cached<game::JourneyMultipleLvDifficultyBean> JourneyMultipleLvDifficultyBean{
      VantorManager::GetJourneyMultipleLvDifficultyBean};
  Cached<game::JourneyLevelBaseDifficultyBean> JourneyLevelBaseDifficultyBean{
      VantorManager::GetJourneyLevelBaseDifficultyBean};
  Cached<game::FuuuStrategy> JourneyFuuuStrategy{VantorManager::GetJourneyFuuuStrategy};
  const std::shared_ptr<game::JourneySpecialBlockStrategy>& JourneySpecialBlockStrategy();

  // --- the daily challenge ---
  Cached<game::LevelSystemVTConfig> LevelSystemVTConfig{VantorManager::GetLevelSystemVTConfig};
  Cached<DCAudienceBaseDifficulty> DcAudienceBaseDifficulty{VantorManager::GetDcAudienceBaseDifficulty,
                                                            "topic-8k9etvkn4"};
  Cached<DCGoldenBlockStrategy> DcGoldenBlockStrategy{VantorManager::GetDcGoldenBlockStrategy,
                                                      "topic-8k9etvkn4"};
  Cached<game::FuuuStrategy> FuuuStrategy{VantorManager::GetFuuuStrategy, "topic-8kgbeugh8"};
  Cached<DCSingleLevelRhythmControl> DcSingleLevelRhythmControl{VantorManager::GetDcSingleLevelRhythmControl};
  Cached<DCSpecialLevelVtConfig> DcSpecialLevelVtConfig{VantorManager::GetDcSpecialLevelVtConfig,
                                                        "topic-8mztcxhw4"};
  Cached<game::JourneySpecialBlockStrategy> DcSpecialBlockStrategy{VantorManager::GetDcSpecialBlockStrategy};

  // --- the mini games ---
  Cached<Customised_strategy> MiniGameCustomisedStrategy{VantorManager::GetCustomised_strategy};
  Cached<Between_difficulty> Between_difficulty_3d{VantorManager::Get3d_between_difficulty};
  Cached<Save_strategy> Save_strategy_3d{VantorManager::Get3d_save_strategy};
  Cached<game::MiniGameDifficultyStrategy> MiniGameDifficultyStrategy{VantorManager::GetNoMiniGameDifficulty};
  // With the unlock numbers for players who came for a mini game, when they are one of them.
  const std::shared_ptr<MiniGameListStrategy>& GetMiniGameListStrategy();

  // --- read again ---
  void UpdateLevelSystemVTConfig();
  void UpdateJourneyGeneralSettingsVtConfig();
  void UpdateMiniGameListStrategy();
  static void SaveMiniGameVTUnlockData(const MiniGameListStrategy& miniGameListStrategy);

  // --- which groups of experiments the player is in; 0 while the topic hasn't been used ---
  int GetJourneyVTCaseId() const;
  int GetJourneySingleLvDifficultyBeanCaseId() const;
  int GetJourneyMultipleLvDifficultyBeanCaseId() const;
  int GetJourneyLevelBaseDifficultyBeanCaseId() const;
  int GetJourneyFuuuStrategyCaseId() const;
  int GetJourneySpecialBlockStrategyCaseId() const { return _journeySpecialBlockStrategyCaseId; }
  int GetLevelSystemVTCaseId() const;

  // --- the journey's rules ---
  bool GetJourneySwitch();
  bool GetJourneyToastShow();
  bool IsColdStartShowJourney();
  bool IsHaveDisLikeEnterMapStrategy();
  int GetNotPlaySessionCount();
  int GetNotOpenMapCd();
  const std::string& GetJourneyUnlockMode();
  // Whether an ad may come here, and why or why not. A yes starts the next pause: ask once for each occasion.
  std::pair<bool, std::string> TakeInterstitialTurn(eJourneyInterstitalEntrance entrance,
                                                    bool isSuccess = false);
  std::vector<int> GetFuuuTargetAdjustAddListByLevelId(int levelId, int levelCount);
  std::vector<int> GetLevelFuuuTargetByLevelCount(int levelCount);
  std::pair<int, std::vector<int>> GetContinuePassStrategy();
  std::pair<int, std::vector<int>> GetContinueFailStrategy();

  // --- the daily challenge's rules ---
  Audience_base_difficulty_listItem GetAudienceBaseDifficultyListItem(EGameType gameType);
  int GetNewUserLevelByIndex(int index);                         // -1: none
  const std::vector<int>* GetNewUserFuuuListByIndex(int index);  // null: none

 private:
  Cached<MiniGameListStrategy> _miniGameList{VantorManager::GetMiniGameListStrategy};
  Cached<game::JourneySpecialBlockStrategy> _journeySpecialBlocks{
      VantorManager::GetJourneySpecialBlockStrategy};
  int _journeySpecialBlockStrategyCaseId = 0;

  void CustomiseMiniGameList();

 public:
  Fields(JourneyGeneralSettingsVtConfig, JourneySingleLvDifficultyBean, JourneyMultipleLvDifficultyBean,
         JourneyLevelBaseDifficultyBean, JourneyFuuuStrategy, LevelSystemVTConfig, DcAudienceBaseDifficulty,
         DcGoldenBlockStrategy, FuuuStrategy, DcSingleLevelRhythmControl, DcSpecialLevelVtConfig,
         DcSpecialBlockStrategy, MiniGameCustomisedStrategy, Between_difficulty_3d, Save_strategy_3d,
         MiniGameDifficultyStrategy, As(_miniGameList, "GetMiniGameListStrategy"),
         As(_journeySpecialBlocks, "JourneySpecialBlockStrategy"))
};

}  // namespace game
