#include "modes/daily/DailyCalendar.h"

#include "state/ManagerLocalData.h"

using engine::DateTime;

namespace game {

namespace {

constexpr std::string_view key = "daily_calendar";

std::string NameOf(DateTime month) { return month.ToString("MM/yyyy"); }

}  // namespace

int DayNumber(DateTime day) { return day.Year() * 10'000 + day.Month() * 100 + day.Day(); }
DateTime DayOf(int number) { return {number / 10'000, number / 100 % 100, number % 100}; }

void DailyCalendar::Load() {
  _stored = ManagerLocalData::GetTableData<Stored>(key).value_or(Stored{});
  if (_stored.CalendarDatas.empty()) Begin();
}

// It begins with the month before this one, so that a new player has some days to try.
void DailyCalendar::Begin() {
  DateTime first = DateTime::Today().AddMonths(-1);
  _stored = {.open_first_year = first.Year(), .open_first_month = first.Month()};
  At(DateTime::Today());
  Store();
}

DateTime DailyCalendar::FirstMonth() const { return {_stored.open_first_year, _stored.open_first_month, 1}; }

void DailyCalendar::Store() const { ManagerLocalData::SetTable(key, _stored); }

const DailyCalendar::Day* DailyCalendar::Find(DateTime day) const {
  auto month = _stored.CalendarDatas.find(NameOf(day));
  if (month == _stored.CalendarDatas.end()) return nullptr;
  auto found = month->second.DayStatusMap.find(day.Day());
  return found == month->second.DayStatusMap.end() ? nullptr : &found->second;
}

DailyCalendar::Day& DailyCalendar::At(DateTime day) {
  auto& days = _stored.CalendarDatas[NameOf(day)].DayStatusMap;
  for (int each = 1; each <= DateTime::DaysInMonth(day.Year(), day.Month()); ++each) days.try_emplace(each);
  return days[day.Day()];
}

bool DailyCalendar::IsSolved(DateTime day) const {
  const Day* found = Find(day);
  return found && found->count == 1;
}

void DailyCalendar::Solve(DateTime day) {
  At(day).count = 1;
  Store();
}

bool DailyCalendar::IsOpenedToday(DateTime day) const {
  const Day* found = Find(day);
  return found && found->showAdDate == DateTime::Today().ToString("yyyyMMdd");
}

void DailyCalendar::OpenToday(DateTime day) {
  At(day).showAdDate = DateTime::Today().ToString("yyyyMMdd");
  Store();
}

}  // namespace game
