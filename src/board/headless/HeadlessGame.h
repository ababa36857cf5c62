#pragma once
#include <cstdint>
#include <filesystem>

#include "board/GamesStatus.h"
#include "board/model/CurrentBoard.h"
#include "board/modes/ClassicRound.h"
#include "board/rules/Block.h"
#include "scene/Object.h"

namespace game {

class HeadlessScreen;

// A game on the board without a window, for tests and for measuring how rounds go:
//
//   HeadlessGame::Install("content", 1);
//   HeadlessGame::Start();
//   while (!HeadlessGame::IsRoundOver()) HeadlessGame::Slide(Choose(CurrentBoard::GetBoard()));
//
// Time passes frame by frame as in the real one, only faster.
class HeadlessGame {
 public:
  // A phone that has never seen the game; its luck comes from the seed. The guide is over.
  static void Install(const std::filesystem::path& content, uint64_t seed);
  // Loads what is stored, opens the board of the main game or another mode, and goes on until the player's
  // turn.
  template <class Mode = ClassicRound>
  static void Start() {
    engine::Object& screen = engine::Object::Make("GamePlayDialog");
    Open(screen, screen.Add<Mode>());
  }
  static void StartRound();             // the next round, after the result
  static bool Slide(const Move& move);  // and all that follows; false when the round refuses it
  static void PassUntil(bool (*condition)(), double longest = 60);  // throws when it takes longer

  static GamesStatus Status();
  static bool IsIdle() { return Status() == GamesStatus::Idle; }
  static bool IsRoundOver();  // lost, or a level is won
  static bool IsWon() { return Status() == GamesStatus::GameWinEnd; }
  static HeadlessScreen& Screen();

 private:
  static void Open(engine::Object& screen, const GameMode& mode);
};

}  // namespace game
