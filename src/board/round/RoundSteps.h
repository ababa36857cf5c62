#pragma once
#include <optional>

#include "base/Task.h"
#include "board/rules/Rules.h"

namespace game {

class Demonstration;
class WaitingRows;
struct RoundStatus;

// Takes the steps of a round on the board: the round's start, a slide, the falls, the next row. Each ends
// when the screen has shown it. When it is due is the business of the loop, whose steps these are.
class RoundSteps {
 public:
  // The board that is played on, what is counted on it, the rows that wait below, and the demonstration.
  RoundSteps(Board& board, RoundStatus& counts, WaitingRows& waiting, Demonstration& demonstration)
      : _board(board), _counts(counts), _waiting(waiting), _demonstration(demonstration) {}

  // --- the beginning ---
  // True when there is a round to go on with. A saved board that is damaged is thrown away here, and a new
  // round begins.
  static bool FindRoundToContinue();
  engine::Task<> StartGame();

  // --- a slide and what follows ---
  engine::Task<> MoveBlocks(Move move);
  engine::Task<> FallBlocks();
  engine::Task<> AddBlocksToMap();   // the waiting row comes in below
  static bool IsStackLow();          // the stack is lower than it is meant to be
  void ReachLevel(bool isReported);  // the one that belongs to the score
  // The board has come to rest: how often the player was nearly lost, and how often that was survived.
  void CountDanger();

  // Prepares the next row when the board has settled, if the strategy wants it so.
  void PrepareNextRow();
  void PrepareNextRowOfLevel();

  // The round's record goes on from the board as it is now, with the rows that wait.
  void RecordFromHere();
  void BeginNextRecord();  // as a further part of it

  // How often the player has slid, and the score before that.
  int Slides() const { return _slides; }
  int ScoreBeforeSlide() const { return _scoreBeforeSlide; }
  // The level to which the slide has led; none when it is still the same.
  std::optional<int> TakeLevelUp();

 private:
  Board& _board;
  RoundStatus& _counts;
  WaitingRows& _waiting;
  Demonstration& _demonstration;
  int _slides = 0;
  int _scoreBeforeSlide = 0;
  std::optional<int> _levelBeforeSlide;  // none before the first one
  bool _isInDanger = false;
  struct Slid {
    int cell = 0, fallen = 0;  // where it is by now, and how many rows it has come down
  };
  std::optional<Slid> _slid;  // the player's block, until its row is cleared or the next one rises

  void ContinueGame(const Board& board, bool isReplaying);
  void NewGame();
  void CountSlide();
  void CountFilledRow(const std::vector<rules::Fall>& falls);
  void BeginRecordOfNewRound();
};

}  // namespace game
