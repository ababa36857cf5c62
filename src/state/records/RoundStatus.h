#pragma once
#include <array>
#include <string>
#include <vector>

#include "base/Fields.h"
#include "state/records/BestScoreType.h"

namespace game {

// Streaks within a round: slide after slide that cleared a row, or that removed blocks.
struct SlideStreaks {
  int running = 0;  // slides in a row that did it, up to now
  int length = 0;   // how long the streak is beyond its first slide
  int longest = 0;
  int prolonging = 0;  // slides that made a streak longer
  int count = 0;       // streaks of two slides and more

  void AddSlide(bool didIt);
  float Average() const { return count > 0 ? static_cast<float>(prolonging) / static_cast<float>(count) : 0; }
  Fields(As(running, "Count"), As(length, "ContinuousCount"), As(longest, "Max"), As(prolonging, "Sum"),
         As(count, "Times"))
};

// Everything counted in the current round. A new round starts with a new record; it is saved with the board,
// so that a round goes on after a restart as if nothing had happened.
struct RoundStatus {
  int slides = 0;
  int clearedRows = 0;
  int clearingSlides = 0;    // slides that cleared something, and tools used
  std::vector<int> heights;  // of the stack, after each slide
  SlideStreaks clearStreaks, comboStreaks;
  float seconds = 0;    // played
  int level = 1;        // as the score panel shows it
  int slideScore = 0;   // what the last slide brought
  int emptyBoards = 0;  // slides that left the board empty
  int preparedRows = 0, risenRows = 0;
  int emergencies = -1;  // turns after which only one row was free, less one
  int hints = 0;         // counts towards a hint for the next move
  int followedHints = 0;
  bool isDemonstrationOver = false;
  bool hasShownShortcut = false;  // to one of the other modes

  static RoundStatus Load();  // the one that goes on
  void Store() const;         // other modes' rounds don't take its place

  float AverageCombo() const {
    return combos.slides > 0 ? static_cast<float>(combos.total) / static_cast<float>(combos.slides) : 0;
  }
  struct {
    int total = 0;  // all combos, summed
    int highest = 0;
    int slides = 0;  // that made one
    int large = 0;   // slides that made three and more
  } combos;
  struct {
    int a1 = 0, a2 = 0;  // the block that was slid fell into its row, by one row or by more
    int b1 = 0, b2 = 0;  // it stayed in its row, and others fell in beside it
    int c = 0;           // how high the combo was at each clear that made one, summed
  } clearKinds;

  struct {
    int used = 0, offered = 0;
    int scoreAtFirst = 0;  // when it was offered
    bool isDue = false, isShown = false, isTaken = false;
  } secondChance;

  // The strip under the warning that the board is nearly full, and the badge on a long block.
  struct Rescue {
    bool isTaken = false, isUsed = false;
    int takenAt = 0, usedAt = 0;  // after how many slides
    int shown = 0;
  };
  struct {
    int warnings = 0, survived = 0;
    int freeSlides = 0;  // left after which no new row rises
    Rescue strip, badge;
  } rescues;

  struct {
    bool isReady = false, isShown = false;
    std::string result = "null";
    int watched = 0;
  } videos;
  struct {
    bool isReady = false, isShown = false, isDue = false;
  } ad;  // between the round and its result

  // Special blocks. "Bronze" splits its neighbours, gold clears its colour.
  struct {
    int blocks = 0;                    // generated
    int risenBlocks = 0;               // that came with rising rows
    int lastBronze = 0, lastGold = 0;  // risen blocks when the last one came
    int rescuingGold = 0;              // blocks generated when a gold one came to the rescue of a full board
    std::vector<int> planned;          // which of the round's blocks become special, counted from its start
    float goldShare = -2;              // of gold among the special ones; -2: not drawn yet
    int bronzeMade = 0, bronzeUsed = 0;
    int goldMade = 0, goldUsed = 0, goldCleared = 0;
    int scoreAtGold = 0;  // when the last one was cleared
    int goldSeconds = 0;  // in which nothing refills the stack. Not stored; not used by the game
    int iceMade = 0, iceHit = 0, iceLayersBroken = 0;
    int stonesMade = 0, stonesCleared = 0;
  } specials;
  struct {
    int shown = 0, dialogs = 0, videosChosen = 0, videosShown = 0, adsShown = 0;
  } goldOffers;

  // Rows that were made to fit the board.
  struct {
    int chances = 0;
    int series = 0, rowsInSeries = 0;
    int rescues = 0;
    int sinceFragment = 0;  // rows since the last prepared fragment
  } fits;

  // How often the phone has vibrated, by reason.
  struct {
    int clears = 0, combos = 0, gold = 0, bronzeChosen = 0, bronzeSplit = 0;
  } vibrations;

  struct {
    bool isFirstLook = true;                         // the player hasn't scored above the best yet
    std::array<bool, 10> beaten{};                   // the periods whose best this round has beaten already
    BestScoreType target = BestScoreType::all_time;  // the best the player is chasing
    int targetScore = 0;
    BestScoreType reached = BestScoreType::None;  // the highest best beaten
  } bests;

  struct ToolChestFigures {
    int shown = 0, taken = 0;
    int bombers = 0, hammers = 0, shuffles = 0;
    bool hasComeByLevel = false, hasComeByClears = false;
  } toolChest;

  // Nobody counts these any more; older versions of the game expect them.
  struct {
    int slides = 0, clears = 0;
    bool isRestart = false, has2 = false, has4 = false, has7 = false;
  } formerly;

  // Players' phones hold rounds under these names, side by side.
  Fields(
      As(slides, "SlideNumber"), As(clearedRows, "RemoveNumber"), As(clearingSlides, "EliminateCount"),
      As(heights, "LinesBySlide"), As(clearStreaks, "EliminateBySlide"), As(comboStreaks, "ComboBySlide"),
      As(secondChance.used, "UseSecondChanceCount"), As(secondChance.offered, "ShowSecondChanceCount"),
      As(secondChance.scoreAtFirst, "ScoreWhenFirstShowSecondChance"), As(combos.total, "ComboNumber"),
      As(combos.highest, "HighComboNumber"), As(hints, "GuideTime"), As(formerly.slides, "ContinueSlide"),
      As(formerly.clears, "ContinueRemove"), As(formerly.isRestart, "IsRestart"),
      As(specials.rescuingGold, "BlockNumWhenDieInsertGold"), As(videos.isReady, "videoReady"),
      As(videos.isShown, "videoShow"), As(videos.result, "videoReward"),
      As(videos.watched, "RewardVideoCount"), As(ad.isReady, "interstitialReady"),
      As(ad.isShown, "interstitialShow"), As(ad.isDue, "interstitialShould"),
      As(secondChance.isShown, "continueShow"), As(secondChance.isTaken, "continueClk"),
      As(secondChance.isDue, "continueShould"), As(level, "CurrentLevel"),
      As(specials.iceLayersBroken, "RemoveFrozen"), As(seconds, "InningTime"),
      As(clearKinds.a1, "clearTypeA"), As(clearKinds.a2, "clearTypeA2"), As(clearKinds.b1, "clearTypeB"),
      As(clearKinds.b2, "clearTypeB2"), As(clearKinds.c, "clearTypeC"),
      As(rescues.strip.isTaken, "DWAD_CLICK"), As(rescues.strip.isUsed, "DWAD_USE"),
      As(rescues.strip.takenAt, "DWAD_CLICK_SLIDENUMBER"), As(rescues.strip.usedAt, "DWAD_USE_SLIDENUMBER"),
      As(rescues.freeSlides, "DWAD_REMAINING_STEP"), As(rescues.badge.isTaken, "b421_Clk"),
      As(rescues.badge.isUsed, "b421_Use"), As(rescues.badge.shown, "b421_Count"),
      As(rescues.badge.usedAt, "b421_SlideNumber"), As(rescues.warnings, "NearlyDieCount"),
      As(rescues.survived, "DieToLifeCount"), As(formerly.has2, "Combo2Tip"), As(formerly.has4, "Combo4Tip"),
      As(formerly.has7, "Combo7Tip"), As(slideScore, "StepScore"), As(emptyBoards, "AllClearCount"),
      As(specials.risenBlocks, "TotalBlockCount"), As(specials.lastBronze, "LastBronze"),
      As(specials.lastGold, "LastGold"), As(specials.bronzeUsed, "SpecialBronze"),
      As(specials.bronzeMade, "SpecialBronzeChance"), As(specials.goldUsed, "SpecialGold"),
      As(specials.goldMade, "SpecialGoldChance"), As(goldOffers.dialogs, "SpecialGoldDialog"),
      As(goldOffers.videosChosen, "SpecialGoldVideo"), As(goldOffers.videosShown, "SpecialGoldVideoShow"),
      As(goldOffers.adsShown, "SpecialGoldInsShow"), As(specials.goldCleared, "SpecialGoldEliminateCount"),
      As(goldOffers.shown, "SpecialGoldRvShowedCount"), As(specials.scoreAtGold, "ScoreWhenSpecialGoldClear"),
      As(specials.stonesMade, "StoneCountGenerate"), As(specials.stonesCleared, "StoneCountClear"),
      As(vibrations.clears, "RemoveShake"), As(vibrations.combos, "ComboShake"),
      As(vibrations.gold, "SpecialGoldShake"), As(vibrations.bronzeChosen, "SpecialBlueSelectShake"),
      As(vibrations.bronzeSplit, "SpecialBlueSplitShake"),
      As(bests.isFirstLook, "IsFirstGetBestScorePreGame"), As(specials.planned, "SpecialBlocksList"),
      As(specials.blocks, "BlockCountAfterMovie"), As(isDemonstrationOver, "IsFinishedMovieModeOnThisRound"),
      As(preparedRows, "LineNumber"), As(risenRows, "UpwardNumber"), As(combos.slides, "ComboBySlideNumber"),
      As(specials.goldShare, "SplitGoldBlockRatio"), As(specials.iceMade, "IceChanceNum"),
      As(specials.iceHit, "IceActiveNum"), As(fits.chances, "FitLineChanceNum"),
      As(fits.series, "SeriesFitCount"), As(fits.rowsInSeries, "SeriesFitNum"),
      As(fits.rescues, "UseRescueFitTimes"), As(fits.sinceFragment, "FragmentInterval"),
      As(combos.large, "RoundCombosBiggerThanThree"), As(followedHints, "RoundHintedBlockMoved"),
      As(emergencies, "RoundEmergentTime"), As(bests.beaten, "HaveBeatBestScoreTypes"),
      As(bests.target, "CurTargetBestScoreType"), As(bests.targetScore, "CurTargetBestScore"),
      As(bests.reached, "CurAchieveBestScoreType"), As(hasShownShortcut, "EntranceHaveShowed"),
      As(toolChest.shown, "CurRoundLimitRewardShowTimes"), As(toolChest.taken, "CurRoundLimitRewardGetTimes"),
      As(toolChest.bombers, "CurRoundLimitRewardGetTimesBomber"),
      As(toolChest.hammers, "CurRoundLimitRewardGetTimesHammer"),
      As(toolChest.shuffles, "CurRoundLimitRewardGetTimesShuffle"),
      As(toolChest.hasComeByLevel, "CurRoundLimitRewardShowByLevel"),
      As(toolChest.hasComeByClears, "CurRoundLimitRewardShowByEliminate"))
};

}  // namespace game
