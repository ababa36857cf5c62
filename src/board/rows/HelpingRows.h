#pragma once

#include "board/model/PlayedRound.h"

namespace game {

struct RowHardness;

// Now and then a row comes that one of the lowest blocks can complete by dropping into it. New players get
// more of them, and so does somebody close to the top; the configuration may also hand out several one after
// another.
class HelpingRows {
 public:
  // True when the next row is such a one. It is then no longer owed.
  bool TakeDue(const PlayedRound& round);
  void Clear();

 private:
  int _owedToNewPlayer = 0, _owedByStreak = 0;  // rows

  bool TakeAsNewPlayer(const PlayedRound& round);
  bool TakeByConfig(const PlayedRound& round, const RowHardness& hardness);
  bool Draw(const PlayedRound& round, const RowHardness& hardness);
};

}  // namespace game
