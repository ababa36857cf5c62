#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"

namespace game {

// The conditions under which a player first saw a mode switched on. They stay in force for the life of the
// installation: nobody loses a mode, or has to wait for it longer than promised, because the remote
// configuration changed its mind.
struct JourneyVTUnlockData {
  static constexpr std::string_view key = "JourneyVTUnlockData";  // under which it is stored
  bool EventSwitch = false;
  int MainGameRoundCount = 0;
  int MainGameBestScore = 0;
  int LtSession = 0;
  int ActiveDay = 0;
  Fields(EventSwitch, MainGameRoundCount, MainGameBestScore, LtSession, ActiveDay)
};

struct DailyChallengeVTUnlockData {
  static constexpr std::string_view key = "DailyChallengeVTUnlockData";  // under which it is stored
  std::string DcSwitch;
  int MainGameRoundCount = 0;
  int MainGameBestScore = 0;
  std::string PlayExpiredChallenge;
  Fields(DcSwitch, MainGameRoundCount, MainGameBestScore, PlayExpiredChallenge)
};

struct MiniGameVTUnlockData {
  static constexpr std::string_view key = "MiniGameVTUnlockData";  // under which it is stored
  std::string FunctionSwitch;
  std::vector<int> NoticeNum;
  std::vector<int> UnlockNum;
  Fields(FunctionSwitch, NoticeNum, UnlockNum)
};

}  // namespace game
