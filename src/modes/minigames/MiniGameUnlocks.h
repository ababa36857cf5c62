#pragma once
#include <optional>
#include <vector>

#include "modes/minigames/MiniGameOrder.h"

namespace game {

// What the player has seen of a mini game. The numbers are stored.
enum class MiniGameStatus {
  Locked,
  Unlocked,  // its card hasn't shown it yet
  Uncovering,
  Uncovered,
  New,     // and never played
  Played,  // from here on nothing draws attention to it
  Passed,  // its card hasn't shown it yet
  Celebrating,
  Celebrated,
  Over
};

// When each mini game is announced and unlocked: at a score, or at so many cleared rows.
class MiniGameUnlocks {
 public:
  enum class Unit { Score, Rows, RowsSinceLast };

  explicit MiniGameUnlocks(const MiniGameOrder& order) : _order(order) {}

  static bool AreOn();
  static Unit CountedIn();
  static int Counted();  // rows so far; a score counts only in the round that reaches it
  // For the game at this place of the order.
  static int NoticeNumber(int place);
  static int UnlockNumber(int place);

  static MiniGameStatus StatusOf(MiniGameType game);
  static void SetStatus(MiniGameType game, MiniGameStatus status);
  static bool IsUnlocked(MiniGameType game) { return StatusOf(game) != MiniGameStatus::Locked; }
  static bool IsPassed(MiniGameType game) { return StatusOf(game) >= MiniGameStatus::Passed; }
  // Of all that there are, in the order or not.
  static int UnlockedCount();
  static bool IsAny(MiniGameStatus status);

  int FirstLocked() const;  // its place; -1: none is
  // Those that the player has reached. By score it is one at a time; rows since the last unlock lead to the
  // next one only.
  std::vector<MiniGameType> Due(int score) const;
  // The place of the one that is worth telling of.
  std::optional<int> Next(int rows, int score) const;

 private:
  const MiniGameOrder& _order;
};

}  // namespace game
