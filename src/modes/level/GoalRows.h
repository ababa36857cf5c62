#pragma once
#include <optional>
#include <vector>

#include "modes/level/DifficultyScript.h"
#include "state/neighbours/GoalLevel.h"

namespace game {

// Makes the rows of a level with a goal follow the player's way to it: how many there are at least, how long
// their blocks are, how often one helps, how many blocks carry a goal, and when gold or a fragment is due. A
// script changes all this on the way. The daily challenge and the journey each begin with numbers of their
// own.
class GoalRows : public LevelRows {
 public:
  GoalRows(std::vector<LevelScript> scripts, GoldRowPlan gold)
      : _gold(std::move(gold)), _scripts(std::move(scripts)) {}

  virtual void Begin(int script);  // an attempt, with the script of that number
  virtual void Progressed(int done, int all);

  // --- rows ---
  virtual int LowestStack() const = 0;
  // In percent. So many rows of a fragment still wait.
  int HelpChance(int fragmentRows) const;
  void Helped(int& rescues);  // the row has; counts it if it was a rescue

  // --- blocks that carry a goal ---
  virtual int MostItems() const = 0;   // on the board
  virtual int ItemChance() const = 0;  // in percent

  // --- rows with gold, when the level has had so many blocks ---
  bool DrawGold(int blocks) const;
  void GoldRowMade(int blocks);

  // --- fragments ---
  bool TakeFragmentTurn();  // asked for once with each new row
  std::optional<FragmentDeadItem> DrawFragment() { return _script.DrawFragment(); }
  void FragmentBegins();
  // After gold the next ones may have to wait longer, for the rest of the level: so many rows, if at all.
  std::optional<int> WaitAfterGold() const;
  void WaitLonger(int rows);

 protected:
  virtual std::optional<int> UsualHelpChance() const = 0;  // in percent; none: no row helps
  DifficultyScript _script;

 private:
  GoldRowPlan _gold;
  std::vector<LevelScript> _scripts;
  float _progress = 0;
  int _goldRows = 0, _blocksAtLastGold = 0;
  int _rowsSinceFragment = 0, _rowsBetweenFragments = 0, _longerWait = 0;
};

}  // namespace game
