#include "modes/journey/JourneyCalendar.h"

#include <algorithm>

#include "app/tools/NumberText.h"
#include "base/DateTime.h"
#include "base/Failure.h"
#include "base/Log.h"
#include "modes/journey/JourneyRules.h"

using engine::DateTime;
using engine::TimeSpan;

namespace game {

namespace {

constexpr int64_t day = TimeSpan::perDay / TimeSpan::perMilli;
constexpr int usualDays = 3;
constexpr int daysOfDoubt = 365;
constexpr int firstHour = 9;   // nobody is woken for it
constexpr int fewestDays = 3;  // that the first dated journey must still have

int64_t Now() { return DateTime::Now().Stamp(); }

int64_t ReadMillis(const StoredValue<std::string>& stored, int64_t otherwise) {
  if (stored.Get().empty()) return otherwise;
  if (auto millis = NumberText::Read<int64_t>(stored.Get(), NumberText::Whole)) return *millis;
  engine::Log::Error("InitOpenJourneyTimeStamp Error: \"{}\" is no time", stored.Get());
  return otherwise;
}

}  // namespace

void JourneyCalendar::Load() {
  for (StoredValue<int>* value : {&_id, &_isOpen, &_isCompleted, &_opened}) value->Load();
  _storedBegin.Load();
  _storedLength.Load();
  catalogue.Load();
  _begin = ReadMillis(_storedBegin, 0);
  _length = ReadMillis(_storedLength, (Record() ? Record()->OpenDays : usualDays) * day);
}

JourneyStatus JourneyCalendar::Status() const {
  if (IsOpen()) return JourneyStatus::Open;
  return _isCompleted != 0 ? JourneyStatus::Completed : JourneyStatus::Locked;
}

bool JourneyCalendar::IsClockDoubtful() const {
  if (Now() - _begin - _length < daysOfDoubt * day) return false;
  int since = _farAhead.DaysSince();
  return since <= 0 || since >= daysOfDoubt;
}

void JourneyCalendar::NoteDay() {
  if (IsClockDoubtful() && _farAhead.Today() == 0) _farAhead.Add();
}

int JourneyCalendar::SecondsLeft() const {
  if (IsClockDoubtful())
    return static_cast<int>((DateTime::Today().AddDays(1) - DateTime::Now()).Seconds()) + 1;
  return static_cast<int>(std::clamp<int64_t>((_begin + _length - Now()) / 1000, 0, INT32_MAX));
}

// Else each follows the one before it.
bool JourneyCalendar::HasDates() { return journeyRules->HasDates(); }

bool JourneyCalendar::IsNextDue() const {
  if (IsOpen()) return false;
  if (_id < JourneyCatalogue::second) return true;
  const JourneyEventItemData* next = catalogue.FindAfter(_id, HasDates());
  return next && (!HasDates() || IsToday(*next));
}

bool JourneyCalendar::IsToday(const JourneyEventItemData& next) const {
  DateTime first = JourneyCatalogue::FirstDay(next);
  if (DateTime::Now() < first.AddHours(firstHour)) return false;
  return _id != JourneyCatalogue::second ||
         DateTime::DaysBetween(DateTime::Now(), first.AddDays(next.OpenDays)) >= fewestDays;
}

void JourneyCalendar::OpenNext() {
  _id.Set(NextId());
  _opened.Add(1);
  _isOpen.Set(1);
  _isCompleted.Set(0);
  _begin = Now();
  _storedBegin.Set(std::to_string(_begin));
  if (!Record()) return;
  _length = Length();
  _storedLength.Set(std::to_string(_length));
}

// One with dates ends with its last day, whenever it was opened.
int64_t JourneyCalendar::Length() const {
  if (_id <= JourneyCatalogue::second || !HasDates()) return Record()->OpenDays * day;
  try {
    return (JourneyCatalogue::End(*Record()) - DateTime::Now()).Millis();
  } catch (...) {
    engine::Log::Error("{}", engine::FailureText());
    return 0;
  }
}

void JourneyCalendar::Close(bool isCompleted) {
  _isOpen.Set(0);
  _isCompleted.Set(isCompleted);
}

}  // namespace game
