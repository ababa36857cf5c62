#pragma once
#include <optional>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

// What the journey is made of: events that open for some days, each with a map of levels. Lists of these come
// from the host's configuration ("Application.events.events_info_data",
// "Application.events.events_fuuu_mapping").
struct JourneyEventItemData {
  int ID = 0, EventsTitle = 0, OpenDays = 0, LevelNumber = 0;
  std::vector<int> RewardTiming, RewardID;
  int BgRewardID = 0, StartDate = 0;
  Fields(ID, EventsTitle, OpenDays, LevelNumber, RewardTiming, RewardID, BgRewardID, StartDate)
};

// Which difficulty script goes with which target.
struct JourneyFuuuMappingItem {
  int Script = 0;
  std::vector<int> FuuuTargetRange;
  Fields(Script, FuuuTargetRange)
};

// A level: what it asks for, the board's picture and the rows that wait below it, both as level maps. A level
// that lacks one of these has no rows of its own.
struct JourneyMapDataItem {
  int levelId = 0;
  std::string target, type, targetType;
  std::optional<std::string> mapDataAbove, mapDataBelow;
  Fields(levelId, target, type, targetType, mapDataAbove, mapDataBelow)
};
struct JourneyMapDataConfig {
  std::vector<JourneyMapDataItem> journey_level;
  Fields(journey_level)
};

// Another game that comes between two levels.
struct JourneyMultiGameLevelData {
  int LevelId = 0;
  std::string GameType, Target;
  int Moves = 0;
  std::string MapAbove, MiniGameType;
  int MiniGameDifficulty = 0;
  Fields(LevelId, GameType, Target, Moves, MapAbove, MiniGameType, MiniGameDifficulty)
};
struct JourneyMultiGameLevelDataConfig {
  std::vector<JourneyMultiGameLevelData> LevelDatas;
  Fields(LevelDatas)
};

}  // namespace game
