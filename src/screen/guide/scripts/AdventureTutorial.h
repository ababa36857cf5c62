#pragma once
#include "screen/guide/GuideText.h"
#include "screen/guide/scripts/TutorialScript.h"

namespace game {

// Two slides that Kip asks for and one of the player's own. In between, and at the end, Kip explains what
// there is to see; the round waits until the player has read it.
class AdventureTutorial : public TutorialScript {
 public:
  struct Pause {
    std::string_view text;
    GuideText::Type textType = GuideText::Type::Bottom;
    bool showsReadyRow = false;  // the row that rises next is lit as well
    int litRows = 0;             // of the board, or GuideVeil::wholeScreen
  };

  AdventureTutorial();
  // Each bubble that is closed leads on to the next pause.
  const Pause& CurrentPause() const;
  void EndPause() { ++_pausePhase; }
  int PausePhase() const { return _pausePhase; }

  void BeginAnew() override { _pausePhase = 0; }
  bool IsPauseStep(int step) const override { return step == 1; }
  bool IsGuideFinished(int step) const override;

 private:
  int _pausePhase = 0;
};

}  // namespace game
