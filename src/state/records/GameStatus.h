#pragma once
#include <array>
#include <string>
#include <vector>

#include "base/Fields.h"
#include "state/records/BestScoreType.h"

namespace game {

// Streaks within a round: slide after slide that cleared a row, or that removed blocks.
struct GameDataBySlide {
  int Count = 0;            // slides in a row that did it, up to now
  int ContinuousCount = 0;  // how long the streak is beyond its first slide
  int Max = 0;              // the longest ContinuousCount of the round
  int Sum = 0;              // slides that made a streak longer
  int Times = 0;            // streaks of two slides and more

  void AddSlide(bool didIt);
  float Average() const { return Times > 0 ? static_cast<float>(Sum) / static_cast<float>(Times) : 0; }
  Fields(Count, ContinuousCount, Max, Sum, Times)
};

// Everything counted in the current round. A new round starts with a new record; it is saved with the board,
// so that a round goes on after a restart as if nothing had happened.
struct GameStatus {
  int SlideNumber = 0;            // slides made
  int RemoveNumber = 0;           // rows cleared
  int EliminateCount = 0;         // slides that cleared something, and tools used
  std::vector<int> LinesBySlide;  // how high the stack was after each slide
  GameDataBySlide EliminateBySlide;
  GameDataBySlide ComboBySlide;

  int UseSecondChanceCount = 0;
  int ShowSecondChanceCount = 0;
  int ScoreWhenFirstShowSecondChance = 0;

  int ComboNumber = 0;      // all combos, summed
  int HighComboNumber = 0;  // the combo of the last clear
  int GuideTime = 0;        // counts towards a hint for the next move
  int ContinueSlide = 0, ContinueRemove = 0;
  bool IsRestart = false;
  int BlockNumWhenDieInsertGold = 0;  // blocks generated when a gold one came to the rescue of a full board

  // Videos and ads of the round, for its report.
  bool videoReady = false, videoShow = false;
  std::string videoReward = "null";
  int RewardVideoCount = 0;
  bool interstitialReady = false, interstitialShow = false, interstitialShould = false;
  bool continueShow = false, continueClk = false, continueShould = false;

  int CurrentLevel = 1;  // as the score panel shows it
  int RemoveFrozen = 0;  // layers of ice broken
  float InningTime = 0;  // seconds played
  int clearTypeA = 0, clearTypeA2 = 0, clearTypeB = 0, clearTypeB2 = 0, clearTypeC = 0;

  // The offer under the warning that the board is nearly full.
  bool DWAD_CLICK = false, DWAD_USE = false;
  int DWAD_CLICK_SLIDENUMBER = 0, DWAD_USE_SLIDENUMBER = 0;
  int DWAD_REMAINING_STEP = 0;  // slides left after which no new row rises
  bool b421_Clk = false, b421_Use = false;
  int b421_Count = 0, b421_SlideNumber = 0;
  int NearlyDieCount = 0;  // warnings shown
  int DieToLifeCount = 0;  // warnings survived
  bool Combo2Tip = false, Combo4Tip = false, Combo7Tip = false;

  int StepScore = 0;        // what the last slide brought
  int AllClearCount = 0;    // slides that left the board empty
  int TotalBlockCount = 0;  // blocks that came with rising rows

  // Special blocks. "Bronze" splits its neighbours, gold clears its colour.
  int LastBronze = 0, LastGold = 0;  // blocks generated when the last one came
  int SpecialBronze = 0, SpecialBronzeChance = 0;
  int SpecialGold = 0, SpecialGoldChance = 0;
  int SpecialGoldDialog = 0, SpecialGoldVideo = 0, SpecialGoldVideoShow = 0, SpecialGoldInsShow = 0;
  int SpecialGoldEliminateCount = 0, SpecialGoldRvShowedCount = 0;
  int ScoreWhenSpecialGoldClear = 0;
  int StoneCountGenerate = 0, StoneCountClear = 0;

  // How often the phone has vibrated, by reason.
  int RemoveShake = 0, ComboShake = 0, SpecialGoldShake = 0;
  int SpecialBlueSelectShake = 0, SpecialBlueSplitShake = 0;

  bool IsFirstGetBestScorePreGame = true;  // the player hasn't scored above the best yet
  std::vector<int> SpecialBlocksList;  // which of the round's blocks become special, counted from its start
  int BlockCountAfterMovie = 0;        // blocks generated
  bool IsFinishedMovieModeOnThisRound = false;
  int LineNumber = 0;              // rows prepared
  int UpwardNumber = 0;            // rows that rose
  int ComboBySlideNumber = 0;      // slides that made a combo
  float SplitGoldBlockRatio = -2;  // -2: not drawn yet
  int IceChanceNum = 0, IceActiveNum = 0;

  // Rows that were made to fit the board.
  int FitLineChanceNum = 0, SeriesFitCount = 0, SeriesFitNum = 0;
  int UseRescueFitTimes = 0;
  int FragmentInterval = 0;  // rows since the last prepared fragment
  int RoundCombosBiggerThanThree = 0;
  int RoundHintedBlockMoved = 0;  // how often the player followed a hint
  int RoundEmergentTime = -1;     // tools used, less one

  std::array<bool, 10> HaveBeatBestScoreTypes{};  // the periods whose best this round has beaten already
  BestScoreType CurTargetBestScoreType = BestScoreType::all_time;  // the best the player is chasing
  int CurTargetBestScore = 0;
  BestScoreType CurAchieveBestScoreType = BestScoreType::None;  // the highest best beaten

  bool EntranceHaveShowed = false;
  int CurRoundLimitRewardShowTimes = 0, CurRoundLimitRewardGetTimes = 0;
  int CurRoundLimitRewardGetTimesBomber = 0, CurRoundLimitRewardGetTimesHammer = 0;
  int CurRoundLimitRewardGetTimesShuffle = 0;
  bool CurRoundLimitRewardShowByLevel = false, CurRoundLimitRewardShowByEliminate = false;

  Fields(SlideNumber, RemoveNumber, EliminateCount, LinesBySlide, EliminateBySlide, ComboBySlide,
         UseSecondChanceCount, ShowSecondChanceCount, ScoreWhenFirstShowSecondChance, ComboNumber,
         HighComboNumber, GuideTime, ContinueSlide, ContinueRemove, IsRestart, BlockNumWhenDieInsertGold,
         videoReady, videoShow, videoReward, RewardVideoCount, interstitialReady, interstitialShow,
         interstitialShould, continueShow, continueClk, continueShould, CurrentLevel, RemoveFrozen,
         InningTime, clearTypeA, clearTypeA2, clearTypeB, clearTypeB2, clearTypeC, DWAD_CLICK, DWAD_USE,
         DWAD_CLICK_SLIDENUMBER, DWAD_USE_SLIDENUMBER, DWAD_REMAINING_STEP, b421_Clk, b421_Use, b421_Count,
         b421_SlideNumber, NearlyDieCount, DieToLifeCount, Combo2Tip, Combo4Tip, Combo7Tip, StepScore,
         AllClearCount, TotalBlockCount, LastBronze, LastGold, SpecialBronze, SpecialBronzeChance,
         SpecialGold, SpecialGoldChance, SpecialGoldDialog, SpecialGoldVideo, SpecialGoldVideoShow,
         SpecialGoldInsShow, SpecialGoldEliminateCount, SpecialGoldRvShowedCount, ScoreWhenSpecialGoldClear,
         StoneCountGenerate, StoneCountClear, RemoveShake, ComboShake, SpecialGoldShake,
         SpecialBlueSelectShake, SpecialBlueSplitShake, IsFirstGetBestScorePreGame, SpecialBlocksList,
         BlockCountAfterMovie, IsFinishedMovieModeOnThisRound, LineNumber, UpwardNumber, ComboBySlideNumber,
         SplitGoldBlockRatio, IceChanceNum, IceActiveNum, FitLineChanceNum, SeriesFitCount, SeriesFitNum,
         UseRescueFitTimes, FragmentInterval, RoundCombosBiggerThanThree, RoundHintedBlockMoved,
         RoundEmergentTime, HaveBeatBestScoreTypes, CurTargetBestScoreType, CurTargetBestScore,
         CurAchieveBestScoreType, EntranceHaveShowed, CurRoundLimitRewardShowTimes,
         CurRoundLimitRewardGetTimes, CurRoundLimitRewardGetTimesBomber, CurRoundLimitRewardGetTimesHammer,
         CurRoundLimitRewardGetTimesShuffle, CurRoundLimitRewardShowByLevel,
         CurRoundLimitRewardShowByEliminate)
};

}  // namespace game
