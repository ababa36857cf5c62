#pragma once
#include "base/Action.h"
#include "base/Fields.h"
#include "canvas/Image.h"
#include "motion/Skeleton.h"

namespace game {

// What the daily challenge and the journey share on their screens: how many goal items have arrived, and the
// host, who watches the player. He rests, thinks now and then, laughs at a good move and cheers at the end.
class DailyAndJourneyBaseController : public engine::Component {
 public:
  static constexpr std::string_view CalculateCollectNum = "CalculateCollectNum";

  engine::Ref<engine::Skeleton> ManFigure;
  Fields(ManFigure)
  int CollectedCount = 0;
  bool IsPlayIdleAnim = true;

  virtual void AddCollectedCount() {}
  virtual bool IsCollectEffEnd() { return false; }
  virtual const engine::Sprite* GetCurGemSprite(int /*special*/) { return nullptr; }
  void ClearCollectedCount() { CollectedCount = 0; }

  static void HideBlockGroupBg();  // the water behind the blocks

  void PlayManIdleAnim();   // thinks again after a while
  void PlayManLaughAnim();  // then goes on as before
  void PlayManWinAnim();    // then rests

 private:
  engine::Task<> ThinkSoon();
  void Cheer(engine::Action<> then);
  void Rest();
  void GoOnThinking();
  void GoOnWatching();
  int _pendingThink = 0;
};

}  // namespace game
