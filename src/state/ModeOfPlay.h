#pragma once
#include <string_view>

#include "state/records/MiniGameType.h"

namespace game {

// What is being played, for everybody who keeps, counts or reports something. The answers here are those of
// the classic game; a mode changes the ones in which it differs (board/modes tells the rest about it).
class ModeOfPlay {
 public:
  virtual ~ModeOfPlay();

  static const ModeOfPlay& Current();  // the classic game's answers while no board is open
  static void Enter(ModeOfPlay& mode);

  virtual std::string_view Scene() const { return "GameScene3"; }           // in stored keys
  virtual std::string_view ScreenName() const { return "GamePlayDialog"; }  // the object that shows the board
  virtual MiniGameType WhichMiniGame() const { return MiniGameType::None; }
  // "dc", "minigame", "event" or none: where the next start may lead back to, and which shortcut leads here.
  virtual std::string_view Section() const { return ""; }
  // Pages like the calendar open over the board, and then the player counts as being there.
  virtual bool HasPages() const { return true; }

  virtual bool KeepsRound() const { return true; }  // it goes on after the game was closed
  // Whether it may write what the main game stores with SetIntData, and with SetTableData.
  virtual bool KeepsNumbers() const { return true; }
  virtual bool KeepsTables() const { return true; }

  // Rows, combos and scores are the player's own: they make bests, are recorded, and lead to a rating.
  virtual bool CountsForPlayer() const { return true; }
  virtual bool HasGoal() const { return false; }  // a level with something to reach
  virtual bool HasBanner() const { return true; }

 protected:
  static ModeOfPlay* _current;
};

}  // namespace game
