#pragma once

namespace game {

struct DifficultyStrategyConfig;

// Now and then a row comes that one of the lowest blocks can complete by dropping into it. New players get
// more of them, and so does somebody close to the top; the configuration may also hand out several one after
// another.
class HelpingRows {
 public:
  // Whether the next row is such a one. Asking takes it from what is owed.
  bool IsDue();
  void Clear();

 private:
  int _spComboNum = 0;          // still owed to a new player
  int _continuousFitCount = 0;  // still owed by a streak

  bool IsDueToNewPlayer();
  bool IsDueByConfig(const DifficultyStrategyConfig& config);
  bool IsShowCanClearBlocks(const DifficultyStrategyConfig& config);
  static int GetContinuousFitCount(const DifficultyStrategyConfig& config);
};

}  // namespace game
