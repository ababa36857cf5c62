#pragma once
#include <string_view>
#include <vector>

namespace game {

enum class SpecialKind;

// How the rows of a goal level are made as the level goes on.
class LevelRows {
 public:
  virtual ~LevelRows() = default;
  virtual std::vector<int> LengthWeights() { return {}; }        // how likely blocks of 1 to 4 cells are
  virtual std::vector<float> ItemLengthWeights() { return {}; }  // the same, for those that carry a goal
  virtual float SideGapRate() { return 0; }                      // how many rows are empty at both ends
  virtual float GoldChance() { return 0; }                       // that a row has a gold block
  virtual void GoldMade() {}                                     // it has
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
  virtual bool HasOwnRows() { return false; }      // that still wait: its picture, and those below it
  virtual bool IsPictureUp() { return true; }      // all of it has risen
  virtual bool TakeHelpingRow() { return false; }  // by luck: the next row helps, and is counted
  virtual bool DrawGold() { return false; }        // by luck: a row with gold comes to the rescue
  virtual void GoldRowMade() {}                    // it does
  virtual void QueueFragmentRow() {}               // the next row of a prepared piece, when one is due
  virtual void DelayFragments(int /*rows*/) {}     // the next one comes so much later
  virtual void BlocksRose(int /*blocks*/) {}
  virtual void GoldRewarded() {}  // the player has let a gold block act

  // --- what is to be collected ---
  virtual bool IsItem(SpecialKind /*kind*/) { return false; }  // levels may ask for it
  virtual SpecialKind DrawItemForRow() { return {}; }  // by luck, one that is still needed; plain: none
  virtual bool LacksOneItem() { return false; }        // and then the level is won
  virtual SpecialKind LastMissingItem() { return {}; }
  virtual float ShareDone() { return 0; }               // of the way to the goal
  virtual std::vector<int> TakeNewIce() { return {}; }  // the cells that freeze now

  // --- what it counts ---
  virtual bool IsScoreGoal() { return false; }
  virtual int Score() { return 0; }
  virtual void AddScore(int /*score*/) {}
  virtual void AddClearedRows(int /*rows*/) {}
  virtual void AddCombo(int /*combo*/) {}

  // --- second chances ---
  virtual bool IsFirstSteps() { return false; }  // the guide, or the very first level: there is none
  virtual int SecondChancesTaken() { return 0; }
  virtual void SecondChanceOffered() {}
  virtual void SecondChanceTaken() {}
};

}  // namespace game
