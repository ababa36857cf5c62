#include "base/DateTime.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cmath>

#include "base/Clock.h"
#include "base/Json.h"

namespace engine {

namespace {

using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr int64_t epochTicks = 621355968000000000;  // 1970
constexpr int64_t lastTick = 3155378975999999999;   // the end of year 9999
constexpr sys_days firstDay = std::chrono::January / 1 / 1;

year_month_day Calendar(int64_t ticks) { return firstDay + std::chrono::days(ticks / TimeSpan::perDay); }

// When 1970 began on the player's wall clock.
DateTime LocalEpoch() { return DateTime::FromUnixMillis(0).ToLocal(); }

int64_t MillisSince1970(int64_t ticks) {
  int64_t since = ticks - epochTicks;
  return (since - (since % TimeSpan::perMilli + TimeSpan::perMilli) % TimeSpan::perMilli) /
         TimeSpan::perMilli;
}

// The same moment on another wall clock; what is finer than a millisecond stays.
int64_t Convert(int64_t ticks, int64_t (*convert)(int64_t)) {
  int64_t millis = MillisSince1970(ticks);
  return std::clamp(ticks + (convert(millis) - millis) * TimeSpan::perMilli, int64_t{0}, lastTick);
}

// Reads a text from left to right.
struct Reader {
  std::string_view rest;

  bool Skip(std::string_view word) {
    if (!rest.starts_with(word)) return false;
    rest.remove_prefix(word.size());
    return true;
  }
  void SkipBlanks() {
    while (Skip(" ")) {
    }
  }
  std::optional<int> Number(size_t minDigits, size_t maxDigits) {
    size_t digits = 0;
    while (digits < maxDigits && digits < rest.size() && rest[digits] >= '0' && rest[digits] <= '9') ++digits;
    if (digits < minDigits || digits == 0) return {};
    int number = 0;
    std::from_chars(rest.data(), rest.data() + digits, number);
    rest.remove_prefix(digits);
    return number;
  }
};

// The parts of a date while they are being read.
struct Parts {
  int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, milli = 0;
  int64_t ticks = 0;  // what is finer than a second, when it is written out

  std::optional<DateTime> ToDateTime(DateTime::Kind kind = DateTime::Kind::Unspecified) const {
    bool exists = year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 &&
                  day <= DateTime::DaysInMonth(year, month) && hour < 24 && minute < 60 && second < 60;
    if (!exists) return {};
    return DateTime(
        DateTime(year, month, day, hour, minute, second).Ticks() + milli * TimeSpan::perMilli + ticks, kind);
  }
};

// What a pattern can ask for.
struct Word {
  std::string_view name;
  size_t minDigits, maxDigits;
  int (DateTime::*shown)() const;
  int Parts::*read;
};
constexpr Word words[] = {
    {"yyyy", 4, 4, &DateTime::Year, &Parts::year},   {"MM", 2, 2, &DateTime::Month, &Parts::month},
    {"M", 1, 2, &DateTime::Month, &Parts::month},    {"dd", 2, 2, &DateTime::Day, &Parts::day},
    {"d", 1, 2, &DateTime::Day, &Parts::day},        {"HH", 2, 2, &DateTime::Hour, &Parts::hour},
    {"H", 1, 2, &DateTime::Hour, &Parts::hour},      {"mm", 2, 2, &DateTime::Minute, &Parts::minute},
    {"ss", 2, 2, &DateTime::Second, &Parts::second}, {"fff", 3, 3, &DateTime::Milli, &Parts::milli}};

const Word* TakeWord(Reader& pattern) {
  auto word = std::ranges::find_if(words, [&](const Word& word) { return pattern.Skip(word.name); });
  return word == std::end(words) ? nullptr : word;
}

bool ReadDate(Reader& reader, Parts& parts) {
  auto first = reader.Number(1, 4);
  std::string_view separator = reader.rest.substr(0, 1);
  if (!first || (separator != "/" && separator != "-" && separator != ".")) return false;
  reader.Skip(separator);
  auto second = reader.Number(1, 2);
  if (!second || !reader.Skip(separator)) return false;
  auto third = reader.Number(1, 4);
  if (!third) return false;
  if (*first > 31) {
    parts.year = *first, parts.month = *second, parts.day = *third;
  } else {
    parts.month = *first, parts.day = *second, parts.year = *third;
  }
  return true;
}

bool ReadTime(Reader& reader, Parts& parts) {
  auto hour = reader.Number(1, 2);
  if (!hour || !reader.Skip(":")) return false;
  auto minute = reader.Number(1, 2);
  if (!minute) return false;
  parts.hour = *hour, parts.minute = *minute;
  if (!reader.Skip(":")) return true;
  auto second = reader.Number(1, 2);
  if (!second) return false;
  parts.second = *second;
  if (!reader.Skip(".")) return true;
  int64_t worth = TimeSpan::perSecond;
  while (auto digit = reader.Number(1, 1)) parts.ticks += *digit * (worth /= 10);
  return true;
}

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Kind kind) : _kind(kind) {
  year_month_day date(std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                      std::chrono::day(static_cast<unsigned>(day)));
  bool exists = date.ok() && year >= 1 && year <= 9999 && hour >= 0 && hour < 24 && minute >= 0 &&
                minute < 60 && second >= 0 && second < 60;
  if (!exists) return;
  _ticks = (sys_days(date) - firstDay).count() * TimeSpan::perDay + hour * TimeSpan::perHour +
           minute * TimeSpan::perMinute + second * TimeSpan::perSecond;
}

DateTime DateTime::Now() {
  return DateTime(epochTicks + Clock::LocalMillis() * TimeSpan::perMilli, Kind::Local);
}
DateTime DateTime::UtcNow() { return FromUnixMillis(Clock::UtcMillis()); }
DateTime DateTime::Today() { return Now().Date(); }
DateTime DateTime::Max() { return DateTime(lastTick); }
DateTime DateTime::FromUnixMillis(int64_t millis) {
  int64_t bounded =
      std::clamp(millis, -epochTicks / TimeSpan::perMilli, (lastTick - epochTicks) / TimeSpan::perMilli);
  return DateTime(epochTicks + bounded * TimeSpan::perMilli, Kind::Utc);
}
DateTime DateTime::FromStamp(int64_t stamp) { return LocalEpoch().AddMillis(static_cast<double>(stamp)); }
int64_t DateTime::Stamp() const { return (*this - LocalEpoch()).Millis(); }

int DateTime::Year() const { return static_cast<int>(Calendar(_ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(_ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(_ticks).day())); }
Weekday DateTime::DayOfWeek() const {
  return static_cast<Weekday>((_ticks / TimeSpan::perDay + 1) % 7);  // year 1 began on a Monday
}
int64_t DateTime::UnixMillis() const { return MillisSince1970(ToUtc()._ticks); }

DateTime DateTime::ToLocal() const {
  return _kind == Kind::Local ? *this : DateTime(Convert(_ticks, &Clock::ToLocal), Kind::Local);
}
DateTime DateTime::ToUtc() const {
  return _kind == Kind::Utc ? *this : DateTime(Convert(_ticks, &Clock::ToUtc), Kind::Utc);
}

DateTime DateTime::Moved(int64_t ticks) const {
  // Both stay far inside 64 bits, so the sum can't overflow before it is bounded.
  return DateTime(std::clamp(_ticks + std::clamp(ticks, -lastTick, lastTick), int64_t{0}, lastTick), _kind);
}
DateTime DateTime::AddMillis(double millis) const {
  double ticks = std::clamp(millis * TimeSpan::perMilli, -0x1p62, 0x1p62);
  return Moved(std::llround(ticks));
}
DateTime DateTime::AddSeconds(double seconds) const { return AddMillis(seconds * 1000); }
DateTime DateTime::AddMinutes(double minutes) const { return AddMillis(minutes * 60'000); }
DateTime DateTime::AddHours(double hours) const { return AddMillis(hours * 3'600'000); }
DateTime DateTime::AddDays(double days) const { return AddMillis(days * 86'400'000); }
DateTime DateTime::AddMonths(int months) const {
  int month = Year() * 12 + Month() - 1 + months;
  int year = month / 12;
  month = month % 12 + 1;
  DateTime date(year, month, std::min(Day(), DaysInMonth(year, month)));
  return DateTime(date._ticks + _ticks % TimeSpan::perDay, _kind);
}

int DateTime::DaysInMonth(int year, int month) {
  using namespace std::chrono;
  auto last = std::chrono::year(year) / std::chrono::month(static_cast<unsigned>(month)) / std::chrono::last;
  return static_cast<int>(static_cast<unsigned>(last.day()));
}

int DateTime::DaysBetween(DateTime from, DateTime to) {
  return static_cast<int>(to._ticks / TimeSpan::perDay - from._ticks / TimeSpan::perDay);
}

bool DateTime::IsSameWeek(DateTime a, DateTime b, Weekday firstDay) {
  auto weekStart = [&](DateTime time) {
    int sinceFirst = (static_cast<int>(time.DayOfWeek()) - static_cast<int>(firstDay) + 7) % 7;
    return time._ticks / TimeSpan::perDay - sinceFirst;
  };
  return weekStart(a) == weekStart(b);
}

std::string DateTime::ToString(std::string_view pattern) const {
  std::string text;
  for (Reader form{pattern}; !form.rest.empty();) {
    if (auto word = TakeWord(form)) {
      text += fmt::format("{:0{}}", (this->*word->shown)(), word->minDigits);
    } else {
      text += form.rest[0];
      form.rest.remove_prefix(1);
    }
  }
  return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
  Parts parts;
  Reader in{text};
  for (Reader form{pattern}; !form.rest.empty();) {
    if (auto word = TakeWord(form)) {
      auto number = in.Number(word->minDigits, word->maxDigits);
      if (!number) return {};
      parts.*word->read = *number;
    } else {
      if (!in.Skip(form.rest.substr(0, 1))) return {};
      form.rest.remove_prefix(1);
    }
  }
  return in.rest.empty() ? parts.ToDateTime() : std::nullopt;
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  Reader in{text};
  Parts parts;
  in.SkipBlanks();
  if (!ReadDate(in, parts)) return {};
  if (in.Skip("T") || in.Skip(" ")) {
    in.SkipBlanks();
    if (!in.rest.empty() && !ReadTime(in, parts)) return {};
  }
  in.SkipBlanks();
  if (in.rest.empty()) return parts.ToDateTime();
  if (in.rest == "Z") return parts.ToDateTime(Kind::Utc);

  // A time with its distance from universal time is shown on the player's own clock.
  int sign = in.Skip("+") ? 1 : in.Skip("-") ? -1 : 0;
  auto hours = in.Number(2, 2);
  auto minutes = in.Skip(":") ? in.Number(2, 2) : std::nullopt;
  auto there = parts.ToDateTime(Kind::Utc);
  if (!sign || !hours || !minutes || !in.rest.empty() || !there) return {};
  return there->AddMinutes(-sign * (*hours * 60 + *minutes)).ToLocal();
}

std::string DateTime::RoundTrip() const {
  std::string text = ToString("yyyy-MM-ddTHH:mm:ss");
  if (int64_t fraction = _ticks % TimeSpan::perSecond) {
    text += fmt::format(".{:07}", fraction);
    text.erase(text.find_last_not_of('0') + 1);
  }
  if (_kind == Kind::Utc) text += "Z";
  if (_kind == Kind::Local) {
    int64_t minutes = (_ticks - ToUtc()._ticks) / TimeSpan::perMinute;
    text +=
        fmt::format("{}{:02}:{:02}", minutes < 0 ? '-' : '+', std::abs(minutes) / 60, std::abs(minutes) % 60);
  }
  return text;
}

void ToJson(const DateTime& time, Json& into) { into = time.RoundTrip(); }
void FromJson(const Json& json, DateTime& into) {
  if (auto time = DateTime::Parse(json.AsText())) into = *time;
}

}  // namespace engine
