#pragma once
#include <map>
#include <optional>
#include <string>

#include "base/DateTime.h"
#include "base/Fields.h"

namespace game {

// A day as the levels and the player's records write it: 20260624.
int DayNumber(engine::DateTime day);
engine::DateTime DayOf(int number);  // never when there is no such day

// Which days the player has solved, month by month.
class DailyCalendar {
 public:
  struct Day {
    int count = 0;                          // 1: solved
    std::optional<std::string> showAdDate;  // the day on which an earlier one was opened
    Fields(count, showAdDate)
  };
  struct Month {
    std::map<int, Day> DayStatusMap;  // every day of the month
    Fields(DayStatusMap)
  };

  void Load();  // what can't be read is an empty calendar
  void Begin();
  engine::DateTime FirstMonth() const;  // nothing before it is shown

  bool IsSolved(engine::DateTime day) const;
  void Solve(engine::DateTime day);
  // An earlier day costs a video, which counts until midnight.
  bool IsOpenedToday(engine::DateTime day) const;
  void OpenToday(engine::DateTime day);

 private:
  struct Stored {
    std::map<std::string, Month> CalendarDatas;  // by "MM/yyyy"
    int open_first_year = 0, open_first_month = 0;
    Fields(CalendarDatas, open_first_year, open_first_month)
  };
  const Day* Find(engine::DateTime day) const;
  Day& At(engine::DateTime day);
  void Store() const;

  Stored _stored;
};

}  // namespace game
