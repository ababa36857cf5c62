#pragma once
#include <string_view>

namespace game {

// Where a round is. "Start" means that the screen has been asked for something, "End" that it has answered.
// The numbers are known outside the game's logic.
enum class GamesStatus {
  InitStart = 0,
  InitEnd = 1,
  SplashStart = 2,
  SplashEnd = 3,
  BestScoreBoardStart = 4,
  BestScoreBoardEnd = 5,
  GameStartStart = 6,
  GameStartEnd = 7,
  GameSecondChanceStart = 8,
  GameSecondChanceEnd = 9,
  GameOverStart = 10,
  GameOverEnd = 11,
  GameStop = 12,
  GameWinStart = 13,
  GameWinEnd = 14,
  GamePauseStart = 15,
  GamePauseEnd = 16,
  FallAndEliminateEnd = 17,  // nothing falls any more and no row is full
  Idle = 18,                 // the player's turn
  MoveStart = 19,
  MoveEnd = 20,
  FallStart = 21,
  FallEnd = 22,
  EliminateStart = 23,
  EliminateEnd = 24,
  RiseStart = 25,
  RiseEnd = 26,
  GenerateStart = 27,
  GenerateEnd = 28,
  CancelMoveStart = 29,
  CancelMoveEnd = 30,
  IdleEffectStart = 31,
  UseToolStart = 32,
  UseToolEnd = 33,
};

std::string_view NameOf(GamesStatus status);

}  // namespace game
