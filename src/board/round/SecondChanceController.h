#pragma once
#include <functional>
#include <vector>

#include "app/Singleton.h"
#include "base/Task.h"
#include "host/beans/SecondChance.h"
#include "state/globals/CurrentScene.h"

namespace game {

class GoalLevel;

// When the stack has reached the top, the player may be offered to go on: for a video the highest rows are
// swept away. The configuration says how often, and how near to the best score or the level's goal the player
// must be.
class SecondChanceController : public Singleton<SecondChanceController> {
 public:
  void Init(SceneName scene);  // what holds on this board; on others there is no second chance
  bool IsCanShowSecondChance();

  void GrayBlockEffStart();  // all blocks turn grey, then comes the offer
  void GrayBlockEffectEnd() { SecondChanceStart(); }
  void SecondChanceStart();
  // The player has taken the offer; `over` is called when the rows are gone.
  void SecondChance(std::function<void()> over);

  int GetCountDownSeconds() const { return _strategy.PopupStrategy.CountDownTime; }
  bool IsAutoClose() const { return _strategy.PopupStrategy.CountDownAutoClose; }
  int GetEliminateLinesNumber() const;
  static float GetBestScoreRate();  // of the current score; -1 without a best score

 private:
  using Rows = std::vector<std::vector<int>>;  // the cells of each row, from the top

  SceneName _scene = SceneName::LoadingScene;
  SecondChanceStrategy _strategy;

  GoalLevel* Goal() const;
  bool IsSwitchedOn() const;
  void CountUse();
  Rows RowsToClear() const;
  static engine::Task<> ClearBlocks(Rows rows, std::function<void()> over);
};

}  // namespace game
