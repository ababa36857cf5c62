#pragma once

namespace game {

struct PlayedRound;
struct RowHardness;

// Now and then a row comes that one of the lowest blocks can complete by dropping into it. New players get
// more of them, and so does somebody close to the top; the configuration may also hand out several one after
// another.
class HelpingRows {
 public:
  // Who is to be helped.
  struct Player {
    int score = 0, bestScore = 0, rounds = 0;
    bool isInGuide = false;
  };
  // True when the next row is such a one. It is then no longer owed.
  bool TakeDue(const PlayedRound& round, const Player& player);
  void Clear();

 private:
  int _spComboNum = 0;          // still owed to a new player
  int _continuousFitCount = 0;  // still owed by a streak

  bool TakeAsNewPlayer(const PlayedRound& round, const Player& player);
  bool TakeByConfig(const PlayedRound& round, const Player& player, const RowHardness& hardness);
  bool Draw(const PlayedRound& round, const Player& player, const RowHardness& hardness);
};

}  // namespace game
