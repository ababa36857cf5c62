#include "modes/daily/DailyProgress.h"

#include "app/Tools.h"
#include "base/Failure.h"
#include "base/Log.h"
#include "board/modes/GameMode.h"
#include "board/round/AdBreak.h"
#include "buses/Announce.h"
#include "host/PlatformBridge.h"
#include "host/neighbours/Screens.h"
#include "modes/Announcements.h"
#include "modes/daily/DailyRules.h"
#include "scene/World.h"
#include "state/Announcements.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"

using engine::DateTime;

namespace game {

namespace {

constexpr std::string_view calendarDialog = "LevelSystemMainDialog";
constexpr int noLevel = -1;

// What an earlier version of the daily challenge had stored.
constexpr std::string_view oldMark = "CurLevelID";
constexpr std::string_view oldKeys[] = {"lastOpenTime",
                                        "hasOpenToday",
                                        "isNewPeople",
                                        "curLevel",
                                        "isChangeNew",
                                        "from_first_unlock",
                                        "Start_Time",
                                        oldMark,
                                        "enterLevel",
                                        "PlayNaturalDay",
                                        "PlayDays",
                                        "PlayTimes",
                                        "hasPlayDailyChallenge",
                                        "PassTutorialESList",
                                        "isOpenCollectTipsLevel",
                                        "isOpenReplayTipsLevel",
                                        "isOpenClearTipsLevel",
                                        "isOpenStoneTipsLevel",
                                        "Rush_Setting_Tips",
                                        "isComingSoon"};

}  // namespace

bool DailyProgress::IsSwitchedOn() { return dailyRules->IsOn(); }
bool DailyProgress::MayPlayEarlierDays() const { return dailyRules->hasEarlierDays == "on"; }

// --- the game starts ---

void DailyProgress::DropOldData() {
  if (!ManagerLocalData::HaveData(oldMark)) return;
  for (std::string_view key : oldKeys) ManagerLocalData::ClearData(key);
}

void DailyProgress::LoadCalendar() {
  _unlocked.Load();
  if (IsSwitchedOn()) _calendar.Load();
}

// Whatever is damaged here costs some days of the calendar, never the whole game.
engine::Task<> DailyProgress::Load() {
  try {
    _library.Load();
    if (!IsSwitchedOn()) co_return;
    LoadValues();
    BeginDay();
  } catch (...) {
    engine::Log::Exception("初始化配置错误：{}", engine::FailureText());
  }
}

void DailyProgress::LoadValues() {
  _solved = _unlocked;
  for (StoredValue<int>* value :
       {&_isLater, &_day, &_playedDay, &_countedDay, &_days, &_levelId, &_tries, &_levelsEntered,
        &_hasPlayedToday, &_daysPlayed, &_isLessonDue, &_isStoneTipDue})
    value->Load();
  _lastStart.Load();
  _firstLevels.Load();
  _rhythm.Load();
  _reports.Load();
}

void DailyProgress::BeginDay() {
  _chosenOn = DateTime::Today();
  auto last = DateTime::Parse(_lastStart.Get());
  bool isNewDay = !last || last->Date() != DateTime::Today();
  if (isNewDay) {
    Choose(DateTime::Today());
    _hasPlayedToday.Set(0);
    _isLater.Set(0);
    if (IsOpen()) {
      _reports.DayBegan();
      Reports::Get().Event("DC_Has_Unlock", engine::Json::Object({{"PlayDaysTotal", _daysPlayed.Get()}}));
      Reports::Get().RuleEvent("dc_is_unlocked");
    }
  }
  if (!IsOpen() || _levelId != (IsLesson() ? DailyLibrary::lesson : IdOf(Day()))) _tries.Set(1);
  _lastStart.Set(DateTime::Now().ToString());
  Announce(NewsChanged{});
}

void DailyProgress::BeginAnew() {
  _isLessonDue.Set(1);
  _isStoneTipDue.Set(1);
  _calendar.Begin();
}

// --- the way there ---

bool DailyProgress::IsUnlocked() {
  return IsSwitchedOn() && PlayerProfile::BestScore() >= dailyRules->bestScore &&
         PlayerProfile::TotalRound() >= dailyRules->rounds;
}

DailyState DailyProgress::State() {
  if (!IsOpen()) return DailyState::Locked;
  if (_calendar.IsSolved(DateTime::Today())) return DailyState::Done;
  return _isLater == 1 ? DailyState::Later : DailyState::ToPlay;
}

void DailyProgress::Open() {
  if (IsOpen()) return Play(_entrance);
  Screens::Get().Open("LevelSystemLockDialog");
}

void DailyProgress::OpenCalendar(std::string_view entrance) {
  _entrance = entrance;
  Screens::Get().Open(calendarDialog);
}
bool DailyProgress::IsCalendarShown() { return Screens::Get().IsOpen(calendarDialog); }

void DailyProgress::Play(std::string_view entrance) {
  if (!IsOpen()) return;
  _entrance = entrance;
  if (!HasLevel()) return Screens::Get().Open("UpgradeGameTipDialog");
  _reports.Entered();
  bool isDue = Day() == DateTime::Today() && !_calendar.IsSolved(DateTime::Today());
  isDue ? PlayChosen(entrance) : Screens::Get().Open(calendarDialog);
}

void DailyProgress::PlayChosen(std::string_view entrance) {
  _entrance = entrance;
  if (!HasLevel()) return Screens::Get().Open("UpgradeGameTipDialog");
  if (IsPlaying()) return Announce(EnterDailyLevel{TakeLevel()});
  engine::World::Load("GameScene5");  // whose loop begins the level
}

void DailyProgress::OpenIntroduction(bool isFromHome) {
  _unlocked.Set(1);
  ManagerLocalData::SetInt("ACTIVE_DAY_ON_UNLOCK_DAILY", PlayerProfile::ActiveDay());
  PlayerProfile::MarkUnlockDay();
  ManagerLocalData::SaveData();
  Reports::Get().DailyChallengeUnlocked();
  _reports.Took(DailyReports::Step::unlock);
  Reports::Get().RuleEvent("dc_unlock");
  Screens::Get().Open("LevelSystemNewPeopleDialog", isFromHome ? "homeMainPage" : "");
  Announce(NewsChanged{});  // the mode is his from now on, whether he plays at once or not
}

void DailyProgress::PlayFirst(bool isFromHome) {
  _reports.Took(DailyReports::Step::tutorial_enter);
  Reports::Get().Event("DC_Has_Unlock", engine::Json::Object({{"PlayDaysTotal", _daysPlayed.Get()}}));
  PlayChosen(isFromHome ? "from_unlock_popup_menu" : "from_first_unlock");
}

// --- which level ---

// A choice holds until midnight, also for whoever leaves the game open.
DateTime DailyProgress::Day() const {
  bool isChosen = MayPlayEarlierDays() && _day != 0 && _chosenOn == DateTime::Today();
  DateTime chosen = isChosen ? DayOf(_day) : DateTime();
  return chosen == DateTime() ? DateTime::Today() : chosen;
}

void DailyProgress::Choose(DateTime day) {
  _chosenOn = DateTime::Today();
  _day.Set(DayNumber(day));
}

int DailyProgress::IdOf(DateTime day) {
  auto first = _firstLevels->find(DayNumber(day));
  return first == _firstLevels->end() ? _library.IdOn(DayNumber(day)) : first->second;
}

int DailyProgress::FindLevel() { return _library.PlaceOf(IsLesson() ? DailyLibrary::lesson : IdOf(Day())); }

// A day that the player hasn't played yet may be one of his first: then it keeps its easy level for good.
int DailyProgress::TakeLevel() {
  int day = DayNumber(Day());
  if (day != _countedDay) {
    _days.Add(1);
    _countedDay.Set(day);
  }
  const DailyRules::FirstDays& first = dailyRules->firstDays;
  if (_days > 0 && _days <= first.count) {
    int level = _days <= std::ssize(first.levels) ? first.levels[static_cast<size_t>(_days) - 1] : noLevel;
    if (_firstLevels->try_emplace(day, level).second) _firstLevels.StoreAlways();
  }
  CountTry(IsLesson() ? DailyLibrary::lesson : IdOf(Day()));
  int place = _library.PlaceOf(_levelId);
  if (place < 0) engine::Log::Error("DailyGetLevel GetCurLevelIndex: {}", _levelId.Get());
  return place;
}

void DailyProgress::CountTry(int id) {
  if (id != 0 && id == _levelId) _tries.Add(1);
  _levelId.Set(id);
}

// --- a level ---

bool DailyProgress::IsPlaying() { return ModeOfPlay::Current().Section() == "dc"; }

void DailyProgress::Begin(int place) {
  _levelsEntered.Add(1);
  if (_hasPlayedToday == 0) {
    _hasPlayedToday.Set(1);
    _daysPlayed.Add(1);
    PlatformBridge::SetCustomUserPropertyLevel("dc_play_day_index", _daysPlayed);
  }
  _level.ForgetAttempt();
  _level.isLesson = IsLesson();
  _level.PlanRows();
  _playedDay.Set(DayNumber(Day()));

  const MapDataItemB* item = _library.At(place);
  if (!item) engine::Log::Error("data_level 配置表为null");
  LevelGoal goal;
  if (item) goal.items = LevelGoal::ReadItems(item->win_condition_data);
  float more = Tuning().moreToDo;
  for (auto& [kind, count] : goal.items) count = LevelGoal::Adjusted(count, more);
  _level.SetGoal(std::move(goal));
  if (item) _level.QueueRows(item->map_data_above, item->map_data_below);
  _level.BoardRests();

  _reports.Played();
  _rhythm.TryBegins();
  ManagerLocalData::SaveData();
}

DailyTuning DailyProgress::Tuning() const { return DailyTuning::Of(_testerDifficulty); }

int DailyProgress::Group() { return dailyRules.IfRead() ? dailyRules->group : 0; }

int DailyProgress::ChooseScript() {
  return _rhythm.ChooseScript({.day = Day(),
                               .isNewDay = _playedDay != DayNumber(Day()),
                               .isLesson = IsLesson(),
                               .days = _days,
                               .hadComeFar = _level.HowFar().IsOverHalf()});
}

void DailyProgress::Begun() { Report(DailyReports::Event::Start); }

DailyReports::LevelFacts DailyProgress::Facts() const {
  return {.date = _playedDay,
          .id = _levelId,
          .isToday = PlayedDay() == DateTime::Today(),
          .days = _days,
          .levels = _levelsEntered,
          .tries = _tries,
          .entrance = _entrance};
}

void DailyProgress::Report(DailyReports::Event event) {
  DailyReports::Level(event, _level, Facts());
  DailyReports::LevelForRules(event, _level);
}

// The star belongs to the day whose level was played, also when midnight has passed meanwhile.
void DailyProgress::Won() {
  Report(DailyReports::Event::Pass);
  if (_solved == 0) {
    _reports.Took(DailyReports::Step::level_1_pass);
    Reports::Get().RuleEvent("dc_1st_level_pass", std::to_string(_level.Script()));
  }
  _unlocked.Set(++_solved);
  _tries.Set(1);
  _calendar.Solve(PlayedDay());
  _rhythm.Won();
  DailyReports::RoundIsOver(_level.figures.seconds);
  Announce(NewsChanged{});
}

void DailyProgress::EndLesson() {
  _isLessonDue.Set(0);
  _reports.Took(DailyReports::Step::tutorial_pass);
  Reports::Get().RuleEvent("dc_tutorial_pass");
  _tries.Set(1);
  _rhythm.FirstLevelFollows();
  ManagerLocalData::SaveData();
}

void DailyProgress::Lost() {
  Report(DailyReports::Event::Fail);
  _rhythm.Lost();
  DailyReports::RoundIsOver(_level.figures.seconds);
}

void DailyProgress::TryAgain() {
  Choose(PlayedDay());
  _entrance = "from_quit_replay";
  _rhythm.TryAgain();
  Announce(ReplayDailyLevel{});
}

void DailyProgress::RestartTapped() {
  _entrance = "from_replay";
  _rhythm.Restart();
  DailyReports::Level(DailyReports::Event::Replay, _level, Facts());
}

void DailyProgress::Restart() {
  Choose(PlayedDay());
  DailyReports::RoundIsOver(_level.figures.seconds);
  DailyReports::LevelForRules(DailyReports::Event::Replay, _level);
  auto replay = [] { Announce(ReplayDailyLevel{}); };
  if (IsLesson()) return replay();
  AdBreak::Before(Ads::Get().TakeAdTurn(InterAdEntrance::RoundOver), AdPlace::DailyLevelReplay,
                  "daily_challenge", replay);
}

void DailyProgress::Leave() {
  DailyReports::RoundIsOver(_level.figures.seconds);
  _rhythm.Leave(_level.HowFar().IsOverHalf());
  Report(DailyReports::Event::Quit);
  Screens::Get().Open(calendarDialog);
}

bool DailyProgress::TakeStoneTip() {
  if (IsLesson() || _isStoneTipDue != 1) return false;
  _isStoneTipDue.Set(0);
  return true;
}

void DailyProgress::AdPaid(double revenue) {
  Reports::Get().RuleEvent("dc_interstitial_revenue", Tools::ToString(revenue));
}

}  // namespace game
