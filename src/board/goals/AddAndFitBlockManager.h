#pragma once
#include <optional>
#include <vector>

#include "board/goals/DifficultyScript.h"
#include "host/beans/DailyChallenge.h"
#include "host/beans/Journey.h"
#include "state/neighbours/GoalLevel.h"

namespace game {

// Tunes the rows of a goal level by how far the player has come: how many wait, how long their blocks are,
// how often a row helps, how many blocks carry a goal, and when gold or a fragment is due. This is the daily
// challenge's way.
class AddAndFitBlockManager : public LevelRows {
 public:
  AddAndFitBlockManager() = default;
  explicit AddAndFitBlockManager(EGameType gameType);

  // --- a level begins, and goes on ---
  void InitDiffFragmentData(int fuuuIndex);  // with the script of that number
  void InitGoldenMaxStage();
  void ResetData();
  void SetCurProgress(int collected, int needed);

  // --- rows ---
  virtual int GetMinLines();
  std::vector<int> GetBlockWeightStage() override;
  virtual int GetFitProbability(int fragmentLines);  // in percent; so many rows of a fragment still wait
  void SetRescueFitTimes(int& count) { _script.SetRescueFitTimes(count); }

  // --- blocks that carry a goal ---
  virtual int GetMaxGemCount();
  virtual int GetGemGenerateProbability();  // in percent
  std::vector<float> GetGemBlockWeightByStage() override;

  // --- gold ---
  float GetGoldenStage(int isGuide) override;
  void SetGoldMaxStage() override;
  // A row with gold is due, when the level has had so many blocks.
  bool IsNeedInsertGoldenBlock(int blockCount) const;
  void AddFitGoldBlock(int blockCount);

  // --- fragments ---
  bool NeedInsertData();    // asked for each new row
  void SetMinReadyCount();  // one was put in
  std::optional<FragmentDeadItem> GetFragmentData() { return _script.GetFragmentData(); }
  // After gold the next fragments may have to wait longer, for the rest of the level: so many rows, if at
  // all.
  std::optional<int> GetAdjustFragmentCd() const;
  void AdjustFragmentCdLines(int rows);

 protected:
  DifficultyScript _script;
  std::vector<Fuuu_script_listItem> _scripts;
  std::optional<JourneySpecialBlockStrategy> _specialBlocks;

 private:
  Audience_base_difficulty_listItem _difficulty;
  DCGoldenBlockStrategy _gold;
  size_t _stage = 0, _goldStage = 0;
  std::vector<int> _goldLeft;  // by stage
  float _progress = 0;
  int _goldRows = 0, _blocksAtLastGold = 0;
  int _rowsSinceFragment = 0, _rowsBetweenFragments = 0, _longerWait = 0;
};

}  // namespace game
