#pragma once
#include <string_view>
#include <vector>

#include "board/rules/Block.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// How the rows of a goal level are made as the level goes on.
class AddAndFitData {
 public:
  virtual ~AddAndFitData() = default;
  virtual std::vector<int> GetBlockWeightStage() { return {}; }  // by block length, from 1
  // The same, for the blocks that carry a goal.
  virtual std::vector<float> GetGemBlockWeightByStage() { return {}; }
  virtual float GetSideBlankRate() { return 0; }
  virtual float GetGoldenStage(int /*isGuide*/) { return 0; }  // the chance of a gold block
  virtual void SetGoldMaxStage() {}                            // one has been made
};

// A mode whose levels are played on this board and have a goal: the daily challenge or the journey.
class GoalLevel {
 public:
  virtual ~GoalLevel() = default;
  virtual AddAndFitData* GetAddAndFitData() { return nullptr; }
  virtual int GetCurLevelBlockLines() { return 0; }  // prepared rows of the level that still wait
  virtual int GetBlowBlockLines() { return 0; }      // those that begin below the level's picture

  virtual bool AddBlockCanFit() { return false; }
  virtual bool IsNeedInsertGoldenBlock() { return false; }
  virtual void AddFitGoldBlockCount() {}
  virtual void InsertFragmentBlocks() {}
  virtual void AddCurBlockCount(int /*blocks*/) {}
  virtual void AdjustFragmentCd(int /*rows*/) {}
  virtual void AdjustFragmentCdLines() {}

  // What is to be collected.
  virtual bool IsCollectBlock(SpecialKind /*kind*/) { return false; }
  virtual SpecialKind GetRandomCollectBlock() { return SpecialKind::Plain; }
  virtual bool IsTheLastCollection() { return false; }
  virtual SpecialKind GetTheLastCollectionType() { return SpecialKind::Plain; }
  virtual float GetCurLevelProgress() { return 0; }
  virtual std::vector<int> GetIceBlockPosList() { return {}; }

  virtual bool IsScoreGoal() { return false; }
  virtual int GetCurLevelScore() { return 0; }
  virtual void AddCurLevelScore(int /*score*/, const std::vector<int>& /*rows*/) {}
  virtual void AddTotalEliminateLines(const std::vector<int>& /*rows*/) {}
  virtual void AddTotalCombo(int /*combo*/) {}

  // The guide, or the very first level: no second chance there.
  virtual bool IsFirstSteps() { return false; }
  virtual int GetUseSecondChanceCount() { return 0; }
  virtual void AddShowSecondChanceCount() {}
  virtual void AddUseSecondChanceCount() {}
};

class GoalLevels : public Neighbour<GoalLevels> {
 public:
  // The mode whose levels are played, the daily challenge until somebody chooses "Journey" or "LevelSystem".
  static GoalLevel& Current() { return _isJourney ? Get().Journey() : Get().DailyChallenge(); }
  static void Choose(std::string_view name) {
    if (name != "Journey" && name != "LevelSystem") return;
    _isJourney = name == "Journey";
    Resets::Add([] { _isJourney = false; });
  }

  virtual GoalLevel& DailyChallenge() { return _none; }
  virtual GoalLevel& Journey() { return _none; }
  virtual bool IsLevelStartDialogClosed() { return true; }
  virtual bool IsJourneyMultiGame() { return false; }  // another game inside a journey level
  virtual void CheckJourneyTime() {}                   // closes a journey whose days are over
  virtual void CollectedInGuide() {}
  virtual bool OpenFirstJourney() { return false; }  // the guide leads there; false when there is none
  virtual void PlayStoneSound() {}                   // the next press on a stone may sound again

 private:
  GoalLevel _none;
  inline static bool _isJourney = false;
};

}  // namespace game
