#pragma once
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "board/fragments/Fragments.h"
#include "host/beans/FuuuScripts.h"

namespace game {

// The configuration writes shares of 1; levels are tuned in whole percents.
inline int Percent(float share) { return static_cast<int>(share * 100); }
inline const std::vector<int> usualLengths = {30, 30, 20, 20};  // the weights of blocks of 1 to 4 cells

// Makes a goal level harder here and easier there. The script has stretches, each for a part of the way to
// the goal, which say how many rows wait, how long blocks are, and when fragments, helping rows and gold
// come.
class DifficultyScript {
 public:
  DifficultyScript() = default;
  // The script of that id; without one the level is neither helped nor hindered.
  DifficultyScript(std::string_view fuuuId, std::span<const Fuuu_script_listItem> scripts);

  // The stretch for so many percent of the goal begins. Its helping rows and gold are counted anew.
  void SetStrategyStageIndex(int progress);

  int GetMinLines() const { return _strategy.MinimumRows; }
  std::vector<int> GetBlockWeightStage(std::vector<int> weights) const;

  // --- fragments ---
  bool NeedInsertData() const;
  std::optional<FragmentDeadItem> GetFragmentData();
  int GetFragmentGap() const { return _strategy.fragment_interval; }  // rows between two of them
  bool IsCanFitOnFragment() const { return _strategy.if_fit_break_fragment == "yes"; }

  // --- helping rows ---
  // The chance in percent, so many rows below the top. There the script may come to the rescue; when the row
  // is made then, SetRescueFitTimes counts it.
  int GetFitProbability(int base, int rowsToTop);
  void SetRescueFitTimes(int& count);

  // --- gold ---
  float GetGoldenBlockProbability() const {
    return _goldenBlockMax > 0 ? _strategy.GoldenBlockProbability : 0;
  }
  void ReduceGoldenBlockMax() { --_goldenBlockMax; }

 private:
  std::vector<StrategyItem> _stretches;
  StrategyItem _strategy;  // the stretch of now
  int _strategyIndex = -1;
  FragmentDeck _fragments;
  int _goldenBlockMax = 0;
  int _rescueFitTimes = 0;
  bool _isInRescueFit = false;

  int DrawDifficulty() const;
};

}  // namespace game
