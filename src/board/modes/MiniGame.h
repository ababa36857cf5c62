#pragma once
#include "board/modes/GameMode.h"

namespace game {

// A game of its own on the board. It begins anew each time, stores nothing over what the main game keeps, and
// the player gets no help.
class MiniGame : public GameMode {
 public:
  SceneName Scene() const override = 0;
  std::string_view Section() const override { return "minigame"; }
  bool KeepsNumbers() const override { return false; }
  bool KeepsTables() const override { return false; }
  bool CountsForPlayer() const override { return false; }
  bool HasBanner() const override { return false; }
  bool KeepsRound() const override { return false; }
  SecondChanceStrategy SecondChance() const override { return {}; }

  void CountSlide() const override;
  void CountRows(int rows) const override;
  bool ShowsLevelUp() const override { return false; }

  bool RefillsStack() const override { return false; }
  bool HasSpecials() const override { return false; }
  Row TakeRow(ReadyBlocksManager& waiting) const override;
  void PrepareRow(ReadyBlocksManager& waiting) const override;
  engine::Task<> Freeze(const RoundSteps& /*steps*/) const override { co_return; }

  int Theme() const override { return 0; }
  int CellSize() const override { return 94; }
  float RiseSeconds() const override { return 0.5f; }
  bool LiftsBlocks() const override { return false; }
  bool HelpsPlayer() const override { return false; }
};

// The board in depth, against the clock.
class DepthGame final : public MiniGame {
 public:
  SceneName Scene() const override { return SceneName::GameScene3D; }
  bool HasPages() const override { return false; }
  Music BoardMusic() const override { return {"game3d_bg", 0.2f}; }
  void AddLoop(engine::Object& screen) const override;
  Row TakeRow(ReadyBlocksManager& waiting) const override;
};

// A lever lies on the stack, and somebody's fate hangs on it. The world sinks and presses the stack against
// the lever; cleared rows set it free.
class LeverGame : public MiniGame {
 public:
  void AddLoop(engine::Object& screen) const override;
  std::optional<Board> FirstBoard() const override;
};

class ToiletRun final : public LeverGame {
 public:
  SceneName Scene() const override { return SceneName::WcScene; }
  std::string_view ScreenName() const override { return "WCGamePlayDialog"; }
  Music BoardMusic() const override {
    return {"Assets/AssetBundleGroup/MiniGame/Wc/Resource/Sound/wc_bg.ogg", 1};
  }
};

class LaserGame final : public LeverGame {
 public:
  SceneName Scene() const override { return SceneName::LaserScene; }
  std::string_view ScreenName() const override { return "LaserGamePlayDialog"; }
  Music BoardMusic() const override {
    return {"Assets/AssetBundleGroup/MiniGame/Laser/Resource/Sound/laser_bg_ogg.ogg", 1};
  }
};

class FireFighting final : public LeverGame {
 public:
  SceneName Scene() const override { return SceneName::FirefightingScene; }
  std::string_view ScreenName() const override { return "FirefightingGamePlayDialog"; }
  Music BoardMusic() const override {
    return {"Assets/AssetBundleGroup/MiniGame/FireFighting/Resource/Sound/save_fire_bg.ogg", 1};
  }
  int CellSize() const override { return 116; }
  double CollectSeconds() const override { return 0.5; }
};

class BikeRescue final : public LeverGame {
 public:
  SceneName Scene() const override { return SceneName::SaveCarScene; }
  std::string_view ScreenName() const override { return "SaveCarPlayDialog"; }
  Music BoardMusic() const override {
    return {"Assets/AssetBundleGroup/MiniGame/SaveCar/Resource/Sound/save_car_bg.ogg", 1};
  }
};

}  // namespace game
