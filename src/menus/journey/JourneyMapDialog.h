#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "app/timers/CountDownTimer.h"
#include "buses/Message.h"
#include "canvas/Image.h"
#include "canvas/Label.h"
#include "controls/TextField.h"
#include "menus/journey/JourneyMap.h"
#include "menus/journey/ThemeItem.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// The map of the journey. What the player has reached since he last saw it happens before his eyes: points
// turn, the way fills, gifts open, and at the end the wallpaper is handed over. From here he plays on.
class JourneyMapDialog : public NamedDialog {
 public:
  engine::Ref<JourneyMap> map;
  engine::Ref<engine::Image> water, head;
  engine::Ref<engine::Label> title, timeText, playText;
  engine::Ref<engine::Object> timePanel, playButton, bonusButton, skipButton, videoMark, returnButton,
      introButton;
  engine::Ref<engine::TextField> selectLevel;  // for testers
  Fields(map, water, head, title, timeText, playText, timePanel, playButton, bonusButton, skipButton,
         videoMark, returnButton, introButton, selectLevel)

  static constexpr bool staysWhenOpenedAgain = true;

  void Opened(std::string_view entrance);
  void Started() override;
  void Hidden() override;
  void Paused() override { KeepPlace(); }
  void Resumed() override { CountDown(); }
  bool Operate(std::string_view operation, std::string_view argument) override;

 private:
  JourneyMap::Places ReadPlaces();
  void Dress();
  void ShowGoal();

  // --- what the player sees first ---
  engine::Task<> ShowWholeCoast();
  engine::Task<> LeadToLevel();
  engine::Task<> ShowProgress();
  engine::Task<> PassPlace(int place);
  engine::Task<> HandOverTheme();
  engine::Task<> MakeUpForSkipped();

  // --- buttons ---
  void ShowButtons(bool withReturn = true);
  void HideButtons();
  void LetTouch(bool isOn);
  void ShowPlayButton();
  void ShowSkipButton();
  void TakeGameMessage(const Message& message);
  void Leave();
  void SkipBonus();
  engine::Task<> GoOnBehindBonus(int bonus);

  void CountDown();
  void ShowTime(int seconds);
  void TimeIsUp();
  void KeepPlace();
  int FindPlace(int inserted) const;
  void Choose(const std::string& level);

  int _from = 1, _now = 1;  // the places where the player was when he last saw it, and where he is
  bool _offersSkip = false;
  int _madeUpFor = 0;  // a skipped bonus level that he has won since then
  engine::Ref<ThemeItem> _theme;
  std::optional<CountDownTimer> _timer;
};

}  // namespace game
