#pragma once
#include <string>
#include <string_view>

#include "app/Lasting.h"
#include "scene/Object.h"
#include "state/globals/BoardLayout.h"
#include "state/globals/GameConfig.h"
#include "state/records/RoundStatus.h"

namespace game {

// What everybody in the game may know at any moment: where we are, what is going on, and the counts of the
// current round. Nothing here is saved by itself; whoever changes a stored value saves it.
class GameGlobals : public BoardLayout, public GameConfig {
 public:
  // --- the round ---
  inline static RoundStatus Round;
  inline static bool HasGameStarted = false;  // the first round has its board
  inline static bool HasRoundEnded = false;   // no hints any more
  inline static int SessionRoundCount = 0;    // rounds since the game was opened
  inline static bool IsReplaying = false;     // the board plays a recorded round
  inline static int SlideStep = 0;            // where in its record the round is
  inline static int MiniGameClearedLines = 0, MiniGameSlideCount = 0;
  inline static int MiniGameDuration = 60;   // seconds; a mini game may set its own
  inline static float RiseDuration = 0.2f;   // seconds that a row takes to rise
  inline static float FallDuration = 0.16f;  // and a block to fall

  // --- what covers the board ---
  inline static bool IsHomeMainPageShowing = false;
  // From the moment the game has loaded until its first home page is gone: the first round waits for that.
  inline static bool IsColdStartHomeMainPage = false;
  inline static bool IsResourceLoaded = false;

  // --- hints ---
  inline static bool RemoteHintSwitch = false, RemoteHintIntroductionSwitch = false;
  inline static bool HintSuspended = false;  // while a level is explained; a slide ends it

  // --- how rows are made ---
  inline static std::string LengthTableName = "data_length_6";
  // Where long blocks are cut: pieces of one cell to pieces of two.
  inline static std::string LongBlockSplitRatio = "2:1";

  static void Load();  // once, while the game starts

  // The screen of the current scene, as each scene looks it up when it starts. It is a component of the
  // screen's object and is asked for by the interface through which the caller knows it.
  static void FindPlayDialog();
  template <class T>
  static T* PlayDialog() {
    return ComponentOf<T>(_playObject);
  }
  template <class T>
  static T* CurEffectController() {
    return ComponentOf<T>(_effectObject);
  }

 private:
  template <class T>
  static T* ComponentOf(engine::Ref<engine::Object> object) {
    return object ? object->Get<T>() : nullptr;
  }
  inline static engine::Ref<engine::Object> _playObject, _effectObject;

 public:
  Fields(Round, HasGameStarted, HasRoundEnded, SessionRoundCount, IsReplaying, SlideStep,
         MiniGameClearedLines, MiniGameSlideCount, MiniGameDuration, RiseDuration, FallDuration,
         IsHomeMainPageShowing, IsColdStartHomeMainPage, IsResourceLoaded, RemoteHintSwitch,
         RemoteHintIntroductionSwitch, HintSuspended, LengthTableName, LongBlockSplitRatio, _playObject,
         _effectObject)
};

inline const bool globalsAreRemembered = FirstValues<BoardLayout>::Remember() &&
                                         FirstValues<GameConfig>::Remember() &&
                                         FirstValues<GameGlobals>::Remember();

}  // namespace game
