#pragma once
#include "modes/level/LevelLoop.h"

namespace game {

// Leads through a daily level. The level's picture may fall and clear before the player touches it. After a
// win comes the calendar; only the lesson leads straight into the first real level.
class DailyLoop final : public LevelLoop {
 public:
  void Created() override;

 protected:
  engine::Task<> GameStart(bool isRestart) override;
  PlayedLevel& Level() override;
  void Prepare(bool isReplay) override;
  engine::Task<> LayFirstRows(bool isReplay) override;
  void Begun() override;
  void SlideEnded() override;
  void CountWin() override;
  engine::Task<> Won() override;
  engine::Task<> Lost() override;
  std::string_view LogName() const override { return "LevelSystemGameLoopAB"; }

 private:
  void EnterLevel(int place, bool isReplay);
  void EnterDaysLevel(bool isReplay);

  int _chosen = -1;  // in the library of levels
};

}  // namespace game
