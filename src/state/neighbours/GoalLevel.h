#pragma once
#include <string_view>
#include <vector>

namespace game {

enum class SpecialKind;

// How the rows of a goal level are made as the level goes on.
class LevelRows {
 public:
  virtual ~LevelRows() = default;
  virtual std::vector<int> GetBlockWeightStage() { return {}; }  // by block length, from 1
  // The same, for the blocks that carry a goal.
  virtual std::vector<float> GetGemBlockWeightByStage() { return {}; }
  virtual float GetSideBlankRate() { return 0; }
  virtual float GetGoldenStage(int /*isGuide*/) { return 0; }  // the chance of a gold block
  virtual void SetGoldMaxStage() {}                            // one has been made
};

// A level with a goal, as the board that it is played on sees it. The daily challenge and the journey each
// have one; without them it asks for nothing.
class GoalLevel {
 public:
  virtual ~GoalLevel() = default;
  static GoalLevel& None() {
    static GoalLevel none;
    return none;
  }
  // The daily challenge's until somebody chooses "Journey" or "LevelSystem".
  static GoalLevel& Current();
  static void Choose(std::string_view name);

  // --- its rows ---
  virtual LevelRows* Rows() { return nullptr; }
  virtual int GetCurLevelBlockLines() { return 0; }  // prepared rows of the level that still wait
  virtual int GetBlowBlockLines() { return 0; }      // those that begin below the level's picture
  virtual bool TakeHelpingRow() { return false; }    // by luck: the next row helps, and is counted
  virtual bool DrawGold() { return false; }          // by luck: a gold block comes to the rescue
  virtual void AddFitGoldBlockCount() {}
  virtual void InsertFragmentBlocks() {}
  virtual void AddCurBlockCount(int /*blocks*/) {}
  virtual void AdjustFragmentCd(int /*rows*/) {}
  virtual void GoldRewarded() {}  // the player has let a gold block act

  // --- what is to be collected ---
  virtual bool IsCollectBlock(SpecialKind /*kind*/) { return false; }
  virtual SpecialKind DrawItemForRow() { return {}; }  // by luck, one that is still needed; plain: none
  virtual bool IsTheLastCollection() { return false; }
  virtual SpecialKind GetTheLastCollectionType() { return {}; }
  virtual float GetCurLevelProgress() { return 0; }
  virtual std::vector<int> TakeNewIce() { return {}; }  // the cells that freeze now

  // --- what it counts ---
  virtual bool IsScoreGoal() { return false; }
  virtual int GetCurLevelScore() { return 0; }
  virtual void AddCurLevelScore(int /*score*/, const std::vector<int>& /*rows*/) {}
  virtual void AddTotalEliminateLines(const std::vector<int>& /*rows*/) {}
  virtual void AddTotalCombo(int /*combo*/) {}

  // --- second chances ---
  virtual bool IsFirstSteps() { return false; }  // the guide, or the very first level: there is none
  virtual int GetUseSecondChanceCount() { return 0; }
  virtual void AddShowSecondChanceCount() {}
  virtual void AddUseSecondChanceCount() {}
};

}  // namespace game
