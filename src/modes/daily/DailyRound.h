#pragma once
#include "app/Singleton.h"
#include "base/DateTime.h"
#include "modes/daily/DailyCalendar.h"
#include "modes/daily/DailyPuzzle.h"
#include "modes/daily/DailyReports.h"
#include "modes/daily/DailyRhythm.h"
#include "state/store/StoredValue.h"

namespace game {

// A round at a daily level, from its beginning to its end. The star belongs to the day whose level is played,
// also when midnight passes meanwhile.
class DailyRound final : public Singleton<DailyRound> {
 public:
  DailyPuzzle played;

  void Load();
  void DayBegins() { _hasPlayedToday.Set(0); }

  void Begin(int place);  // in the library of levels
  void Begun() const;     // the player may slide
  int ChooseScript();
  engine::DateTime Day() const { return DayOf(_day); }

  void Won();
  void EndLesson();
  void Lost();
  void TryAgain();       // after a loss
  void RestartTapped();  // in the middle of a level, whether it is possible or not
  void Restart();
  void Leave();  // for the calendar

  int LevelsEntered() const { return _levelsEntered; }
  int DaysPlayed() const { return _daysPlayed; }

 private:
  DailyReports::LevelFacts Facts() const;
  void Report(DailyReports::Event event) const;

  DailyRhythm _rhythm;
  StoredValue<int> _day{"enterLevelDate"};  // the last one whose level was played
  StoredValue<int> _levelsEntered{"DAILY_TOTAL_ROUND"};
  StoredValue<int> _hasPlayedToday{"hasPlayDailyChallenge"}, _daysPlayed{"PlayTimes"};
};

}  // namespace game
