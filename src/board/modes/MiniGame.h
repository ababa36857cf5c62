#pragma once
#include "board/modes/GameMode.h"
#include "state/MiniGameFacts.h"

namespace game {

// A game of its own on the board. It begins anew each time, stores nothing over what the main game keeps, and
// the player gets no help. Each says which one it is; its names and what else there is to know about it stand
// in its MiniGameFacts.
class MiniGame : public GameMode {
 public:
  MiniGameType WhichMiniGame() const override = 0;
  std::string_view Scene() const override { return Facts().sceneName; }
  std::string_view ScreenName() const override { return Facts().screen; }
  std::string_view Section() const override { return "minigame"; }
  bool KeepsNumbers() const override { return false; }
  bool KeepsTables() const override { return false; }
  bool CountsForPlayer() const override { return false; }
  bool HasBanner() const override { return false; }
  bool KeepsRound() const override { return false; }
  SecondChanceRules SecondChance() const override { return {}; }

  void CountSlide() const override;
  void CountRows(int rows) const override;
  bool ShowsLevelUp() const override { return false; }

  bool RefillsStack() const override { return false; }
  bool HasSpecials() const override { return false; }
  Row TakeRow(WaitingRows& waiting) const override;
  void PrepareRow(WaitingRows& waiting) const override;
  engine::Task<> Freeze(const RoundSteps& /*steps*/) const override { co_return; }

  Music BoardMusic() const override { return {std::string(Facts().music), 1}; }
  int Theme() const override { return 0; }
  int CellSize() const override { return 94; }
  float RiseSeconds() const override { return 0.5f; }
  bool LiftsBlocks() const override { return false; }
  bool HelpsPlayer() const override { return false; }

 private:
  const MiniGameFacts& Facts() const { return FactsOf(WhichMiniGame()); }
};

// Blocks of glass, seen in depth, against the clock.
class GlassGame final : public MiniGame {
 public:
  MiniGameType WhichMiniGame() const override { return MiniGameType::Glass; }
  bool HasPages() const override { return false; }
  Music BoardMusic() const override { return {MiniGame::BoardMusic().name, 0.2f}; }
  void AddLoop(engine::Object& screen) const override;
  Row TakeRow(WaitingRows& waiting) const override;
};

// A lever lies on the stack, and somebody's fate hangs on it. The world sinks and presses the stack against
// the lever; cleared rows set it free.
class LeverGame : public MiniGame {
 public:
  void AddLoop(engine::Object& screen) const override;
  std::optional<Board> FirstBoard() const override;
};

class ToiletGame final : public LeverGame {
 public:
  MiniGameType WhichMiniGame() const override { return MiniGameType::Toilet; }
};

class LaserGame final : public LeverGame {
 public:
  MiniGameType WhichMiniGame() const override { return MiniGameType::Laser; }
};

class BikeGame final : public LeverGame {
 public:
  MiniGameType WhichMiniGame() const override { return MiniGameType::Bike; }
};

class FireGame final : public LeverGame {
 public:
  MiniGameType WhichMiniGame() const override { return MiniGameType::Fire; }
  int CellSize() const override { return 116; }
  double CollectSeconds() const override { return 0.5; }
};

}  // namespace game
