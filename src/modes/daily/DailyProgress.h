#pragma once
#include <map>
#include <string>

#include "app/Singleton.h"
#include "modes/daily/DailyCalendar.h"
#include "modes/daily/DailyLibrary.h"
#include "modes/daily/DailyPuzzle.h"
#include "modes/daily/DailyReports.h"
#include "modes/daily/DailyRhythm.h"
#include "modes/daily/DailyRows.h"
#include "state/neighbours/DailyChallenge.h"

namespace game {

// What the player finds there today. Later: new levels are still on their way.
enum class DailyState { Locked, ToPlay, Done, Later };

// Where the player stands in the daily challenge: whether it is open, which day is chosen, which level
// belongs to that day, and what came of each try. Somebody's first days have levels of their own, easy ones,
// whenever he begins; all other days have the same level for everybody.
class DailyProgress : public Singleton<DailyProgress>, public DailyChallenge {
 public:
  DailyProgress() { Register(this); }
  ~DailyProgress() override { Register(nullptr); }

  // --- the way there ---
  engine::Task<> Load() override;
  void DropOldData() override;
  void LoadCalendar() override;
  bool IsUnlocked() override;
  bool IsOpen() override { return IsUnlocked() && _unlocked != 0; }
  bool IsIntroductionDue() override { return IsUnlocked() && _unlocked == 0; }
  DailyState State();  // as its card shows it
  bool HasNews() override { return State() == DailyState::ToPlay && HasLevel(); }
  // For today; else the game is too old.
  bool HasLevel() { return FindLevel() >= 0; }
  void Open() override;
  // By "from_menu", "from_setting", "from_maingame_shortcut" ...: over this page, or into today's level.
  void OpenCalendar(std::string_view entrance);
  void Play(std::string_view entrance);
  void OpenIntroduction(bool isFromHome) override;
  void PlayFirst(bool isFromHome);  // from the introduction
  bool IsCalendarShown() override;

  // --- the calendar ---
  DailyCalendar& Calendar() { return _calendar; }
  bool MayPlayEarlierDays() const;
  engine::DateTime Day() const;  // the one chosen today, else today
  void Choose(engine::DateTime day);
  void PlayChosen(std::string_view entrance);  // over the board of the last level, or on a new one

  // --- a level, from its beginning to its end ---
  DailyPuzzle& Level() override { return _level; }
  bool IsLesson() const { return _isLessonDue == 1; }
  int TakeLevel();  // the day's, counted as one more try; its place in the library, or -1
  void Begin(int place);
  void Begun();
  int ChooseScript();
  DailyTuning Tuning() const;  // how its rows are made for this player
  engine::DateTime PlayedDay() const { return DayOf(_playedDay); }
  void Won();
  void EndLesson();
  void Lost();
  void TryAgain();       // after a loss
  void RestartTapped();  // in the middle of a level, whether it is possible or not
  void Restart();
  void Leave();         // for the calendar
  bool TakeStoneTip();  // once in a player's life: what a stone is
  void Took(DailyReports::Step step) { _reports.Took(step); }

  // --- what others ask ---
  bool IsPlaying();
  int CurLevelId() override { return _levelId; }
  void CollectedInGuide() override { _reports.Took(DailyReports::Step::tutorial_collect_1); }
  int LevelsPlayed() override { return _levelsEntered; }
  int DaysPlayed() override { return _daysPlayed; }
  int Group() override;
  void AdPaid(double revenue) override;

  // --- for testers ---
  void NextDifficulty() { _testerDifficulty = _testerDifficulty % 3 + 1; }
  void BeginAnew();

 private:
  static bool IsSwitchedOn();
  void LoadValues();
  void BeginDay();
  int IdOf(engine::DateTime day);
  int FindLevel();
  void CountTry(int id);
  DailyReports::LevelFacts Facts() const;
  void Report(DailyReports::Event event);

  DailyLibrary _library;
  DailyCalendar _calendar;
  DailyRhythm _rhythm;
  DailyReports _reports;
  DailyPuzzle _level{*this};

  // 0 until the player has seen the introduction; afterwards also how many levels he has solved.
  StoredValue<int> _unlocked{"from_first_unlock"};
  int _solved = 0;
  StoredValue<int> _isLater{"isComingSoon"};  // new levels are still on their way
  StoredValue<std::string> _lastStart{"lastOpenTimeLimit"};
  StoredValue<int> _day{"curLevelDate"};  // the chosen one; 0: today
  engine::DateTime _chosenOn;
  StoredValue<int> _playedDay{"enterLevelDate"};  // the last one whose level was played
  StoredValue<int> _countedDay{"LAST_LEVEL_DATE"};
  StoredValue<int> _days{"curPlayNewLevelTimes"};                  // different ones that were played
  StoredTable<std::map<int, int>> _firstLevels{"DcNewUserLevel"};  // the levels of the first of them
  StoredValue<int> _levelId{"curLevelIDLimit"}, _tries{"Start_Time", 1};
  StoredValue<int> _levelsEntered{"DAILY_TOTAL_ROUND"};
  StoredValue<int> _hasPlayedToday{"hasPlayDailyChallenge"}, _daysPlayed{"PlayTimes"};
  StoredValue<int> _isLessonDue{"isNeedGuide", 1}, _isStoneTipDue{"isNeedStoneGuide", 1};
  std::string _entrance;
  int _testerDifficulty = 1;
};

}  // namespace game
