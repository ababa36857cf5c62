#include "modes/daily/DailyRhythm.h"

#include <algorithm>
#include <optional>

#include "app/Tools.h"
#include "host/beans/DailyChallenge.h"
#include "host/topics/VantorConfig.h"
#include "modes/daily/DailyCalendar.h"

using engine::DateTime;

namespace game {

namespace {

using Scripts = std::vector<int>;

std::optional<Scripts> Draw(const std::vector<float>& weights, const std::vector<Scripts>& rhythms) {
  auto drawn = static_cast<size_t>(Tools::GetListIndexByWeight(weights));
  return drawn < rhythms.size() ? std::optional(rhythms[drawn]) : std::nullopt;
}

// Feasts and the like.
std::optional<Scripts> OfDate(DateTime day) {
  auto& special = VantorConfig::Instance().DcSpecialLevelVtConfig()->SpecialLevelDifficultyStrategy;
  if (special.FuuuWeight.size() != special.FuuuRhythm.size() ||
      !std::ranges::count(special.SpecialLevelIdList, DayNumber(day)))
    return {};
  return Draw(special.FuuuWeight, special.FuuuRhythm);
}

// Of the real day, whichever day's level is played.
std::optional<Scripts> OfWeekday() {
  auto& week =
      VantorConfig::Instance().DcSingleLevelRhythmControl()->DcMicroControl.WeekdayDifficultyStrategy;
  constexpr size_t days = 7;
  auto today = (static_cast<size_t>(DateTime::Today().DayOfWeek()) + days - 1) % days;  // from Monday on
  if (week.WeekDay.size() != days || week.WeekDay[today] != 1 ||
      week.RhythmWeight.size() != week.FuuuRhythm.size())
    return {};
  return Draw(week.RhythmWeight, week.FuuuRhythm);
}

}  // namespace

void DailyRhythm::Load() {
  _scripts.Load();
  _place.Load();
  _isFixedStored.Load();
  _isFixed = _isFixedStored == 1;
  _failures.Load();
  _wins.Load();
}

void DailyRhythm::Won() {
  _wins.AddAndSave(1);
  _failures.SetAndSave(0);
}

void DailyRhythm::Lost() { CountFailure(); }

void DailyRhythm::CountFailure() {
  _wins.SetAndSave(0);
  _failures.AddAndSave(1);
}

void DailyRhythm::Leave(bool hasComeFar) {
  if (!hasComeFar) return;
  _place.Add(1);
  CountFailure();
}

void DailyRhythm::BeginDay(DateTime day) {
  std::optional<Scripts> own = OfDate(day);
  if (!own) own = OfWeekday();
  _isFixed = own.has_value();
  _isFixedStored.Set(_isFixed ? 1 : 0);
  auto& usual = VantorConfig::Instance().DcSingleLevelRhythmControl()->DcMacroControl;
  if (!own) own = Draw(usual.fuuu_rhythm_weight, usual.fuuu_rhythm_list);
  _scripts.Get() = own.value_or(Scripts{});
  _scripts.StoreAlways();
  _place.Set(0);
}

// A loss walks on when the player tries again. One who gives up walks on only if he had come far, and then it
// counts as a failure as well.
bool DailyRhythm::WalksOn(bool hadComeFar) {
  if (!_isRestarting) return _isTryingAgain;
  if (hadComeFar) CountFailure();
  return hadComeFar;
}

int DailyRhythm::ChooseScript(const Try& next) {
  VantorConfig& config = VantorConfig::Instance();
  if (next.isNewDay) BeginDay(next.day);
  // Somebody new has rhythms of his own for the first days.
  const Scripts* first =
      !next.isLesson && next.days <= config.LevelSystemVTConfig()->NewUserLevelStrategy.fixed_level_num
          ? config.GetNewUserFuuuListByIndex(next.days - 1)
          : nullptr;
  if (first) _isFixed = true;
  const Scripts& scripts = first ? *first : _scripts.Get();

  int place = _place + (WalksOn(next.hadComeFar) ? 1 : 0);
  int count = static_cast<int>(scripts.size());
  if (!_isFixed && place >= count) place = 0;
  int script = count == 0 ? 1 : scripts[static_cast<size_t>(std::min(place, count - 1))];
  if (!_isFixed) {
    auto& streaks = config.DcSingleLevelRhythmControl()->DcMicroControl;
    if (_failures >= streaks.continue_die_strategy.continue_die_times) {
      script = streaks.continue_die_strategy.next_round_fuuu;
    } else if (_wins >= streaks.continue_win_strategy.continue_win_times) {
      script = streaks.continue_win_strategy.next_round_fuuu;
    }
  }
  _place.SetAndSave(place);
  return script;
}

}  // namespace game
