/*
 * Gives the mini games one place to get their settings from, a Singleton whose Cached members are
 * each bound to the VantorManager function that reads them. One member is dropped through Release;
 * the others are left alone by it.
 */
#pragma once
#include "app/Singleton.h"
#include "host/topics/Cached.h"
#include "host/topics/VantorManager.h"

namespace game {

// How the mini games are tuned. What all of them share is kept for the whole run; each game's own difficulty
// can be let go with Release.
class MiniGameVantorConfig : public Singleton<MiniGameVantorConfig> {
 public:
  Cached<MiniGameDifficultyStrategy> MiniGameDifficultyCommonStrategy{
      VantorManager::GetMiniGameCommonDifficulty};
  // game:: is needed because the member bears the type's own name.
  Cached<game::LvDifficultCommonAdjust> LvDifficultCommonAdjust{
      VantorManager::GetMiniGameLvDifficultCommonAdjust};
  Cached<MiniGameLvGrowthDifficulty> GetLvGrowth{VantorManager::GetMiniGameLvGrowthDifficulty};
  Cached<MiniGameLvFuuTarget> GetGetMiniGameLvFuuTarget{VantorManager::GetMiniGameLvFuuTarget};
  Cached<FuuTargetAdjustData> GetFuuTargetAdjustData{VantorManager::GetFuuTargetAdjustData};
  Cached<MiniGameChapterGrowthDifficulty> GetMiniGameChapterGrowthDifficulty{
      VantorManager::GetMiniGameChapterGrowthDifficulty};
  // Filled from GetContent_strategy; Get3d_between_difficulty returns the same type but isn't used
  // here.
  Cached<Between_difficulty> GetBetweenDifficulty{VantorManager::GetContent_strategy};
  Cached<ChapterRewardStrategy> GetChapterRewardStrategy{VantorManager::GetChapterRewardStrategy};
  Cached<MacroRewardStrategy> GetMacroRewardStrategy{VantorManager::GetMacroRewardStrategy};

  Cached<New_chapter_difficulty> New_chapter_difficulty_3d{VantorManager::Get3d_chapter_difficulty};

  // A further setting that belongs to one game has to be dropped here as well, or it stays after
  // Release.
  void Release() { New_chapter_difficulty_3d.Drop(); }

  Fields(MiniGameDifficultyCommonStrategy, LvDifficultCommonAdjust, GetLvGrowth, GetGetMiniGameLvFuuTarget,
         GetFuuTargetAdjustData, GetMiniGameChapterGrowthDifficulty, GetBetweenDifficulty,
         GetChapterRewardStrategy, GetMacroRewardStrategy, New_chapter_difficulty_3d)
};

}  // namespace game
