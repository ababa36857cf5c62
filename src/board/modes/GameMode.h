#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "board/round/SecondChanceRules.h"
#include "board/rules/Board.h"
#include "scene/Component.h"
#include "state/ModeOfPlay.h"

namespace game {

class GoalLevel;
class WaitingRows;
class RoundSteps;

// What is played on the board: what a mode keeps, counts, raises and shows. A scene with a board has one, as
// the first thing in its file, and everybody asks it what it does, never which one it is:
//
//   if (GameMode::Current().HasSpecials()) ...
//
// Each answer here is the classic game's; only what leads a round and where its rows come from every mode
// says itself. A new mode is a class that changes some of them, best derived from the mode that is most like
// it.
class GameMode : public engine::Component, public ModeOfPlay {
 public:
  static GameMode& Current();  // answers like the classic game while no board is open

  void Created() override { Enter(*this); }

  // --- the round ---
  virtual void AddLoop(engine::Object& screen) const = 0;         // what puts a round's steps in order
  virtual std::optional<Board> FirstBoard() const { return {}; }  // none: rows rise until there is enough
  virtual SecondChanceRules SecondChance() const;
  virtual GoalLevel* Goal() const { return nullptr; }
  bool HasGoal() const final { return Goal() != nullptr; }
  virtual bool IsLesson() const { return false; }  // a level that shows how such levels are played

  // --- what is counted ---
  virtual void CountSlide() const;
  virtual void CountRows(int rows) const;
  virtual bool CountsTime() const { return true; }
  virtual bool CountsForGoal() const { return false; }  // what a clear brings belongs to the level
  virtual bool ShowsLevelUp() const { return true; }

  // --- rows ---
  virtual Row TakeRow(WaitingRows& waiting) const = 0;      // the one that rises now
  virtual void PrepareRow(WaitingRows& waiting) const = 0;  // the next, unless a strategy makes it
  virtual bool RefillsStack() const { return true; }        // while it is too low
  virtual bool HasSpecials() const { return true; }         // gold and bronze among the blocks
  virtual bool CollectsIce() const { return false; }
  virtual float SideGapRate() const;  // how many rows are empty at both ends
  // When the board has come to rest: new ice and stones.
  virtual engine::Task<> Freeze(const RoundSteps& steps) const = 0;

  // --- what the player sees and hears ---
  struct Music {
    std::string name;
    float volume;
  };
  virtual Music BoardMusic() const { return {"bg", 0.2f}; }
  virtual int CellSize() const { return 116; }
  virtual double CollectSeconds() const { return 0.2; }  // between two blocks that fly away to be collected
  virtual float RiseSeconds() const { return 0.2f; }
  virtual bool LiftsBlocks() const { return true; }  // when a row rises; else the world sinks past them
  virtual bool HelpsPlayer() const { return true; }  // with a warning near the top, and hints
  virtual int Theme()
      const;  // the picture behind the board: its number in the collection; 0: the scene's own
  virtual bool HasHomePage() const { return false; }  // which lies over the board when the game is opened
  virtual std::string_view AdPrefix() const { return ""; }  // before the names of its offers, in reports
};

}  // namespace game
