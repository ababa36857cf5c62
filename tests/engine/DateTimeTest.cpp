#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <ctime>

#include "base/Clock.h"
#include "base/DateTime.h"
#include "base/Fields.h"
#include "base/Standstill.h"

using namespace engine;

namespace {

// The player lives in Berlin, where the clocks jump on the last Sundays of March and October.
struct DateTimeTest : testing::Test {
  void SetUp() override { Live("Europe/Berlin"); }
  void TearDown() override { Live("UTC"), Clock::Reset(); }
  static void Live(const char* zone) { setenv("TZ", zone, 1), tzset(); }
};

struct Record {
  DateTime lastShowTime;
  std::vector<DateTime> showTimeList;
  Fields(lastShowTime, showTimeList)
};

}  // namespace

TEST_F(DateTimeTest, ReadsWhatItWrites) {
  DateTime time(2024, 2, 29, 13, 5, 9), later = time.AddMillis(50);
  EXPECT_EQ(later.ToString("ss.fff"), "09.050");
  EXPECT_EQ(DateTime::Parse(later.ToString("yyyyMMddHHmmssfff"), "yyyyMMddHHmmssfff"), later);
  for (auto pattern : {"MM/dd/yyyy HH:mm:ss", "yyyy-MM-dd HH:mm:ss", "yyyyMMdd HHmmss", "d.M.yyyy H:mm:ss"})
    EXPECT_EQ(DateTime::Parse(time.ToString(pattern), pattern), time) << pattern;
  EXPECT_EQ(time.ToString(), "02/29/2024 13:05:09");
  EXPECT_EQ(time.ToString("d.M.yy yyyyMMdd"), "29.2.yy 20240229");
}

TEST_F(DateTimeTest, ReadsTheFormsThatPlayersHaveStored) {
  struct Case {
    const char* text;
    std::optional<DateTime> time;
  };
  for (auto& [text, time] : std::vector<Case>{{"01/31/2024 13:05:09", DateTime(2024, 1, 31, 13, 5, 9)},
                                              {"1/3/2024", DateTime(2024, 1, 3)},
                                              {"2024-01-31 08:00", DateTime(2024, 1, 31, 8)},
                                              {"2024/01/31", DateTime(2024, 1, 31)},
                                              {"2024-01-31T13:05:09", DateTime(2024, 1, 31, 13, 5, 9)},
                                              {"2024-07-01T12:00:00Z", DateTime(2024, 7, 1, 12)},
                                              {"2024-07-01T12:00:00+09:00", DateTime(2024, 7, 1, 5)},
                                              {"0001-01-01T00:00:00", DateTime()},
                                              {"02/30/2024", {}},
                                              {"13/01/2024", {}},
                                              {"01/31/2024 25:00:00", {}},
                                              {"01/31/2024 tomorrow", {}},
                                              {"", {}}})
    EXPECT_EQ(DateTime::Parse(text), time) << text;
}

TEST_F(DateTimeTest, RecordsKeepTicksAndKindOverASave) {
  Record record;
  Clock::SetLocal(1719828000250);  // 1 July 2024, 10:00:00.25 on the player's clock
  record.showTimeList = {DateTime::Now(), DateTime::UtcNow(), DateTime(DateTime(2024, 1, 1).Ticks() + 1)};
  EXPECT_EQ(ToJson(record).Text(),
            R"({"lastShowTime":"0001-01-01T00:00:00","showTimeList":["2024-07-01T10:00:00.25+02:00",)"
            R"("2024-07-01T08:00:00.25Z","2024-01-01T00:00:00.0000001"]})");
  auto read = FromJson<Record>(ToJson(record));
  EXPECT_EQ(read.lastShowTime, DateTime());
  ASSERT_EQ(read.showTimeList.size(), 3u);
  for (size_t i = 0; i < 3; ++i) {
    EXPECT_EQ(read.showTimeList[i], record.showTimeList[i]);
    EXPECT_EQ(read.showTimeList[i].GetKind(), record.showTimeList[i].GetKind());
  }
}

TEST_F(DateTimeTest, WeeksAndDaysFollowTheCalendar) {
  DateTime sunday(2024, 1, 7, 23, 59), monday(2024, 1, 8), nextSunday(2024, 1, 14, 12);
  EXPECT_EQ(sunday.DayOfWeek(), Weekday::Sunday);
  EXPECT_EQ(DateTime::DaysBetween(sunday, monday), 1);
  EXPECT_EQ(DateTime::DaysBetween(nextSunday, monday), -6);
  EXPECT_FALSE(DateTime::IsSameWeek(sunday, monday));
  EXPECT_TRUE(DateTime::IsSameWeek(monday, nextSunday));
  EXPECT_TRUE(DateTime::IsSameWeek(nextSunday, monday));
  EXPECT_TRUE(DateTime::IsSameWeek(monday, sunday, Weekday::Sunday));
  EXPECT_FALSE(DateTime::IsSameWeek(monday, monday.AddDays(7)));
  EXPECT_EQ(DateTime(2024, 1, 31, 8).AddMonths(1), DateTime(2024, 2, 29, 8));
  EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(-2), DateTime(2023, 11, 30));
}

TEST_F(DateTimeTest, TheCalendarGoesOnWithoutFramesForAPlayerAndWithThemForAScript) {
  auto system = [] {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
  };
  Clock::SetLocal(DateTime(2024, 7, 1, 23));
  Clock::FollowSystem();
  Clock::Advance(7200);  // a game that counted frames would be two hours ahead
  int64_t before = system(), shown = DateTime::UtcNow().UnixMillis(), after = system();
  EXPECT_LE(before, shown);
  EXPECT_LE(shown, after);

  Clock::SetLocal(DateTime(2024, 7, 1, 23));
  Clock::Advance(7200);
  EXPECT_EQ(DateTime::Now(), DateTime(2024, 7, 2, 1));
}

TEST_F(DateTimeTest, GoesOnWhileSomethingCoversTheGame) {
  Clock::SetLocal(DateTime(2024, 7, 1, 23));
  double before = Clock::Unscaled();
  {
    Standstill covered;
    Clock::Advance(7200);
    EXPECT_EQ(Clock::UnscaledStep(), 0);
  }
  EXPECT_EQ(DateTime::Now(), DateTime(2024, 7, 2, 1));
  Clock::Advance(1);
  EXPECT_EQ(Clock::Unscaled(), before + 1);
}

TEST_F(DateTimeTest, TheDayHasTwentyThreeHoursWhenTheClocksJump) {
  DateTime before = DateTime(2024, 3, 31, 1, 30, 0, DateTime::Kind::Local);
  EXPECT_EQ(before.ToUtc().AddHours(1).ToLocal(), DateTime(2024, 3, 31, 3, 30));
  EXPECT_EQ(DateTime::FromStamp(5), DateTime(1970, 1, 1, 1).AddMillis(5));
  EXPECT_EQ(DateTime(2024, 7, 1, 2).UnixMillis(), 1719792000000);
}

TEST_F(DateTimeTest, FollowsAPlayerWhoTravelsWhileTheGameIsOpen) {
  EXPECT_EQ(DateTime(2024, 7, 1, 22, 0, 0, DateTime::Kind::Utc).ToLocal(), DateTime(2024, 7, 2));
  setenv("TZ", "Asia/Tokyo", 1);
  EXPECT_EQ(DateTime(2024, 7, 1, 22, 0, 0, DateTime::Kind::Utc).ToLocal(), DateTime(2024, 7, 2, 7));
}

TEST_F(DateTimeTest, StaysInsideTheCalendar) {
  EXPECT_EQ(DateTime().AddDays(-1), DateTime());
  EXPECT_EQ(DateTime::Max().AddDays(1e18), DateTime::Max());
  EXPECT_EQ(DateTime(2023, 2, 29), DateTime());
  EXPECT_EQ(DateTime::Max().ToString(), "12/31/9999 23:59:59");
}
