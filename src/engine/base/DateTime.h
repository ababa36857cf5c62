#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class Json;

// A length of time in ticks of 100 nanoseconds.
struct TimeSpan {
  static constexpr int64_t perMilli = 10'000, perSecond = 1000 * perMilli, perMinute = 60 * perSecond,
                           perHour = 60 * perMinute, perDay = 24 * perHour;
  int64_t ticks = 0;

  double Days() const { return static_cast<double>(ticks) / perDay; }
  double Hours() const { return static_cast<double>(ticks) / perHour; }
  double Minutes() const { return static_cast<double>(ticks) / perMinute; }
  double Seconds() const { return static_cast<double>(ticks) / perSecond; }
  int64_t Millis() const { return ticks / perMilli; }
  auto operator<=>(const TimeSpan&) const = default;
};

enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A date and time of day, as the player's calendar shows it or in universal time. The first moment of year 1
// means "never" in the stored records. Two of them are compared by what they show, whatever their kind.
class DateTime {
 public:
  enum class Kind { Unspecified, Utc, Local };

  DateTime() = default;  // never
  explicit DateTime(int64_t ticks, Kind kind = Kind::Unspecified) : _ticks(ticks), _kind(kind) {}
  // A day or time that no calendar has gives never.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
           Kind kind = Kind::Unspecified);

  static DateTime Now();  // the player's wall clock
  static DateTime UtcNow();
  static DateTime Today();  // midnight at its beginning
  static DateTime Max();
  static DateTime FromUnixMillis(int64_t millis);  // universal time
  // The time stamps in the player's records: milliseconds since 1970 began on his own wall clock.
  static DateTime FromStamp(int64_t stamp);
  int64_t Stamp() const;

  int64_t Ticks() const { return _ticks; }
  Kind GetKind() const { return _kind; }
  int Year() const;
  int Month() const;  // 1 to 12
  int Day() const;    // 1 to 31
  int Hour() const { return static_cast<int>(_ticks / TimeSpan::perHour % 24); }
  int Minute() const { return static_cast<int>(_ticks / TimeSpan::perMinute % 60); }
  int Second() const { return static_cast<int>(_ticks / TimeSpan::perSecond % 60); }
  int Milli() const { return static_cast<int>(_ticks / TimeSpan::perMilli % 1000); }
  Weekday DayOfWeek() const;
  int64_t UnixMillis() const;

  DateTime Date() const { return DateTime(_ticks - _ticks % TimeSpan::perDay, _kind); }
  DateTime ToLocal() const;  // a time of unspecified kind is taken for universal time
  DateTime ToUtc() const;    // a time of unspecified kind is taken for the player's
  DateTime AddDays(double days) const;
  DateTime AddHours(double hours) const;
  DateTime AddMinutes(double minutes) const;
  DateTime AddSeconds(double seconds) const;
  DateTime AddMillis(double millis) const;
  DateTime AddMonths(int months) const;  // the 31st becomes the last day of a shorter month
  static int DaysInMonth(int year, int month);

  // How many midnights lie between them; below 0 when `to` is earlier.
  static int DaysBetween(DateTime from, DateTime to);
  static bool IsSameWeek(DateTime a, DateTime b, Weekday firstDay = Weekday::Monday);

  // Patterns are made of yyyy MM M dd d HH H mm ss fff; anything else stands for itself.
  std::string ToString(std::string_view pattern = "MM/dd/yyyy HH:mm:ss") const;
  static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern);
  // Reads month/day/year or year-month-day, with or without a time; also the form that records are stored in.
  static std::optional<DateTime> Parse(std::string_view text);
  // The stored form: 2024-01-31T13:05:09.25+01:00, with Z for universal time.
  std::string RoundTrip() const;

  friend std::strong_ordering operator<=>(DateTime a, DateTime b) { return a._ticks <=> b._ticks; }
  friend bool operator==(DateTime a, DateTime b) { return a._ticks == b._ticks; }
  friend TimeSpan operator-(DateTime a, DateTime b) { return {a._ticks - b._ticks}; }
  friend DateTime operator+(DateTime a, TimeSpan b) { return a.Moved(b.ticks); }
  friend DateTime operator-(DateTime a, TimeSpan b) { return a.Moved(-b.ticks); }

 private:
  int64_t _ticks = 0;
  Kind _kind = Kind::Unspecified;
  DateTime Moved(int64_t ticks) const;
};

// Members of records.
void ToJson(const DateTime& time, Json& into);
void FromJson(const Json& json, DateTime& into);

}  // namespace engine
