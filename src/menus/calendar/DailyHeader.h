#pragma once
#include "menus/level/LevelHeader.h"

namespace game {

// Above the board of a daily level: the day on its calendar leaf beside the goals.
class DailyHeader : public LevelHeader {
 public:
  engine::Ref<engine::Label> month, day;
  Fields(counters, cover, month, day)

 protected:
  void ShowGoal(const PlayedLevel& level) override;
  engine::Task<> Explain() override;
  void Leave() override;
  void ReplayTapped() override;
  void Replay() override;
};

}  // namespace game
