#pragma once
#include <array>

namespace game {

// How far the player has got to know the game: the first game's guide, and the tips that come once.
class GuideProgress {
 public:
  static bool IsFirstGame();  // until it is over
  static void EndFirstGame();
  // While the guide runs, the main game's records are not stored.
  static bool IsInGuide();
  static int GuideStep();
  static void AdvanceGuideStep();
  static void FinishGuideStep();  // ends the guide when its last step is done
  static void SkipGuide();        // for who knows the game already
  static void BeginGuideAnew();   // the player has given up the first round before its end
  static int GuideRowIndex();     // the guide's next prepared row
  static void AdvanceGuideRowIndex();
  // The one slide of the demonstration: the block in the first cell goes to the column of the second.
  static std::array<int, 2> GuidePresetBlocks() { return {29, 20}; }

  static int SlidesAfterGuide();
  static void AddSlideAfterGuide();
  static bool HasEverCleared();
  static void NoteFirstClear();
  static int SlidesToFirstClear();  // how many slides the first cleared row took

  static bool ShouldShowIceTip();
  static bool ShouldShowStoneTip();
  static bool ShouldShowSplitTip();
  static void MarkIceTipShown();
  static void MarkStoneTipShown();
  static void MarkSplitTipShown();

 protected:
  static void LoadGuide();
  static void LoadTips();
};

}  // namespace game
