#pragma once
#include "host/topics/Cached.h"
#include "host/topics/VantorManager.h"

namespace game {

// The remote configuration as the game uses it: each record is asked from the host once, on first use, and
// the rules that follow from the records are worked out here.
class VantorConfig {
 public:
  static VantorConfig& Instance();
  static void Reset();

  // --- the main game ---
  Cached<game::DifficultyStrategyConfig> DifficultyStrategyConfig{VantorManager::GetDifficultyStrategyConfig};
  Cached<game::SpecialBlocksStrategyConfig> SpecialBlocksStrategyConfig{
      VantorManager::GetSpecialBlocksStrategyConfig};
  Cached<game::GoldBlockTriggerConfig> GoldBlockTriggerConfig{VantorManager::GetGoldBlockTriggerConfig};
  Cached<game::IceBlockStrategyConfig> IceBlockStrategyConfig{VantorManager::GetIceBlockStrategyConfig};
  Cached<game::GrowthStrategyConfig> GrowthStrategyConfig{VantorManager::GetGrowthStrategyConfig};
  Cached<game::TutorialStrategy> TutorialStrategy{VantorManager::GetTutorialStrategy};
  Cached<game::BestScoreStrategy> GetBestScoreStrategy{VantorManager::GetBestScoreStrategy};
  Cached<game::ShakeConfig> ShakeConfig{VantorManager::GetAndroidShakeConfig};
  Cached<game::AudienceAbilityGradeStrategyConfig> AudienceAbilityGradeStrategyConfig{
      VantorManager::GetAudienceAbilityGradeStrategyConfig};
  Cached<game::NewUserAudienceAbilityGradeStrategyConfig> NewUserAudienceAbilityGradeStrategyConfig{
      VantorManager::GetNewUserAudienceAbilityGradeStrategyConfig};
  Cached<game::NewUserQueryStrategy> NewUserQueryStrategy{VantorManager::GetNewUserQueryStrategy};
  Cached<game::SecondChanceStrategy> SecondChanceStrategy{
      [] { return VantorManager::GetSecondChanceStrategy("topic-8rpjlaor7"); }};
  Cached<game::SecondChanceStrategy> JourneySecondChanceStrategy{
      [] { return VantorManager::GetSecondChanceStrategy("topic-8urhpoj3c"); }};
  Cached<game::SecondChanceStrategy> LevelSystemSecondChanceStrategy{
      [] { return VantorManager::GetSecondChanceStrategy("topic-8w5zyfimu"); }};

  void SetDifficultyStrategyConfigNull() { DifficultyStrategyConfig.Drop(); }  // at each new game
  void UpdateBestScoreStrategy() { GetBestScoreStrategy.Refresh(); }           // at each new round

  // --- growth: cleared lines raise a level, the level sets up the board ---
  bool GetGrowthStategySwitch() { return GrowthStrategyConfig()->growth_switch; }
  int GetGrowthLevel();
  int GetCurrentExperience(int experience);  // the threshold after this one
  game::GrowthLevelConfigTable GetGrowthLevelConfigTable();
  // The row in force; the board sets it at the start of a round.
  const game::GrowthLevelConfigTable& GrowthLevelConfigTable();
  void SetGrowthLevelConfigTable(game::GrowthLevelConfigTable row);

  // --- lessons ---
  const std::string& GetTutorialStrategy() { return TutorialStrategy()->tutorial_version; }
  bool ShouldShowGuide(int targetId);

  // --- how well somebody plays ---
  int GetHistoryRoundCount();    // how many rounds make an average
  int GetFirstRoundStepCount();  // when the first round is judged; -1: never
  void SetAudienceAbilityGrade();
  void SetNewUserAudienceAbilityGrade(bool isGameOver = false);

  // --- the gold block's offer ---
  bool IsShouldShowGoldPreviewAnimation(const std::vector<int>* goldClearBlocks);
};

}  // namespace game
