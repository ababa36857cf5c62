#pragma once
#include <cstdint>
#include <string>

#include "modes/journey/JourneyCatalogue.h"
#include "state/neighbours/Journey.h"
#include "state/store/DayCounter.h"
#include "state/store/StoredValue.h"

namespace game {

// Which journey is open, and for how long. The next one may open when it is over.
class JourneyCalendar {
 public:
  JourneyCatalogue catalogue;

  void Load();
  int Id() const { return _id; }  // 0: none has ever been open
  const JourneyEventItemData* Record() const { return catalogue.Find(_id); }
  int OpenedCount() const { return _opened; }
  JourneyStatus Status() const;
  bool IsOpen() const { return _isOpen != 0; }
  int SecondsLeft() const;  // 0: its days have passed
  // A journey that is over since more than a year may be so for a wrong clock only: it lasts until a second
  // day by that clock has begun. Whoever is about to close it notes the day first.
  void NoteDay();

  int NextId() const { return catalogue.IdAfter(_id, HasDates()); }  // the same again when there is none
  bool IsNextDue() const;
  void OpenNext();
  void Close(bool isCompleted);

 private:
  static bool HasDates();
  bool IsClockDoubtful() const;
  bool IsToday(const JourneyEventItemData& next) const;
  int64_t Length() const;

  StoredValue<int> _id{"CUR_JOURNEY_ID"}, _isOpen{"JOURNEY_OPENED_FLAG"};
  StoredValue<int> _isCompleted{"JOURNEY_COMPLETED_ALL_LEVELS_FLAG"}, _opened{"JourneyUnlockNum"};
  StoredValue<std::string> _storedBegin{"JOURNEY_OPEN_TIMESTAMP"}, _storedLength{"JOURNEY_TOTAL_TIME"};
  DayCounter _farAhead{"JOURNEY_CLOCK_AHEAD_DATE", "yyyyMMdd"};  // the last day that was doubtful
  int64_t _begin = 0, _length = 0;                               // milliseconds
};

}  // namespace game
