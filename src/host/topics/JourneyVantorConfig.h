#pragma once
#include "app/Singleton.h"
#include "host/beans/Journey.h"
#include "host/beans/MiniGameLevels.h"
#include "host/topics/Cached.h"
#include "host/topics/VantorManager.h"

namespace game {

// The mini games between the journey's levels: which ones, when, and how hard. Kept for the whole run.
class JourneyVantorConfig : public Singleton<JourneyVantorConfig> {
 public:
  Cached<game::JourneyMultiGamePlayStrategy> JourneyMultiGamePlayStrategy{
      VantorManager::GeJourneyMultiGamePlayStrategy};
  bool IsMultiGamePlay() { return JourneyMultiGamePlayStrategy()->MiniGameSwitch; }
  const std::vector<std::string>& GetMiniGameUnlockedType() {
    return JourneyMultiGamePlayStrategy()->MiniGameUnlockedType.MiniGameType;
  }
  const JourneyMiniGameShowStrategy& GetGameShowStrategy() {
    return JourneyMultiGamePlayStrategy()->MiniGameShowStrategy;
  }

  Cached<MiniGameLvGrowthDifficulty> JourneyMiniGameLvGrowthDifficulty{
      VantorManager::GetJourneyMiniGameContentRescue};
  // Built in: two game modes that never grow harder from chapter to chapter.
  Cached<MiniGameChapterGrowthDifficulty> JourneyMiniGameChapterGrowthDifficulty{[] {
    return MiniGameChapterGrowthDifficulty{.game_mode_chapter_adjust = {{}, {}}};
  }};

  Fields(JourneyMultiGamePlayStrategy, JourneyMiniGameLvGrowthDifficulty,
         JourneyMiniGameChapterGrowthDifficulty)
};

}  // namespace game
