#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"

namespace game {

// What the remote game configuration decides about the rules. What it leaves out keeps the value given here.
class GameConfig {
 public:
  inline static std::string ScoreToStar = "0,4000,12000";
  inline static int PropUsedCount = 1;
  inline static int DifficultyLevel = 6;

  // Special blocks. The "random" texts say after how many blocks the next one comes.
  inline static bool SpecialRainbowSwitch = false, SpecialBronzeSwitch = false, SpecialGoldSwitch = false;
  inline static std::string SpecialBronzeRandom = "50,100,50";
  inline static std::string SpecialGoldRandom = "100,150,200";
  inline static std::string SpecialGoldEffWeight = "1:1:1";
  inline static float SpecialGoldClearTime = 0.3f;
  inline static bool SpecialGoldAdClear = false;  // a gold block is cleared for a video
  inline static bool SpecialGoldAdInterstitialSwitch = false, SpecialGoldAdRvAndInterSwitch = false;
  inline static bool SpecialGoldCountDownSwitch = false;
  inline static int SpecialGoldCountDownNum = 15;
  inline static bool StoneSwitch = false;
  inline static int StoneScoreTimes = 4;     // how many times its usual worth a cleared stone brings
  inline static int StoneScoreGenerate = 6;  // rows between two stones
  inline static int StoneGenerateHang = 5;
  inline static int StoneMaxCount = 2;
  inline static bool IceBlockSwitch = false;

  inline static bool VibratorSwitch = false;
  inline static int VibratorTime = 300, VibratorAmplitude = 200;

  inline static bool LevelToStageSwitch = false, LevelRewardSwitch = false, LevelUpOtherEffSwitch = false;
  inline static std::string LevelProgressVersion;
  inline static bool ShowRemoveAd = false;
  inline static int GameModeUnlockDayInterval = 2;  // days between two newly opened modes
  inline static std::vector<std::string> GameModeUnlockOrder = {"events", "dc"};

  // The configuration's text is a JSON object whose keys are these names with a small first letter. A value
  // of the wrong kind costs that value and a line in the log.
  static void ReadGameConfig(std::string_view text);

  Fields(ScoreToStar, PropUsedCount, SpecialRainbowSwitch, SpecialBronzeSwitch, SpecialGoldSwitch,
         SpecialBronzeRandom, SpecialGoldRandom, SpecialGoldEffWeight, SpecialGoldAdInterstitialSwitch,
         SpecialGoldAdRvAndInterSwitch, SpecialGoldCountDownSwitch, SpecialGoldCountDownNum, DifficultyLevel,
         VibratorSwitch, VibratorTime, VibratorAmplitude, StoneSwitch, StoneScoreTimes, StoneScoreGenerate,
         StoneGenerateHang, StoneMaxCount, IceBlockSwitch, LevelToStageSwitch, LevelRewardSwitch,
         LevelUpOtherEffSwitch, LevelProgressVersion, SpecialGoldClearTime, SpecialGoldAdClear, ShowRemoveAd,
         GameModeUnlockDayInterval, GameModeUnlockOrder)
};

}  // namespace game
