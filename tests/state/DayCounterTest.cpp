#include "state/FreshState.h"
#include "state/store/DayCounter.h"

namespace game {

namespace {

using DayCounterTest = FreshState;
constexpr engine::TimeSpan anHour{engine::TimeSpan::perHour};

TEST_F(DayCounterTest, ADayBeginsAnewAndAClockSetBackLocksNobodyOut) {
  DayCounter hints("hint_date", DayCounter::millis, "hints_today");
  EXPECT_EQ(hints.Today(), 0);
  EXPECT_TRUE(hints.IsAgainAfter(anHour));
  hints.Add();
  hints.Add();
  EXPECT_EQ(hints.Today(), 2);
  EXPECT_FALSE(hints.IsAgainAfter(anHour));

  SetTime("2026-06-25 00:01:00");
  EXPECT_EQ(hints.Today(), 0);
  EXPECT_EQ(hints.CountThen(), 2);
  EXPECT_TRUE(hints.IsAgainAfter(anHour));
  EXPECT_TRUE(hints.IsAgainAfterDays(1));
  EXPECT_FALSE(hints.IsAgainAfterDays(2));
  hints.Add();
  EXPECT_EQ(hints.Today(), 1);

  SetTime("2026-06-01 08:00:00");
  EXPECT_EQ(hints.Today(), 0);
  EXPECT_TRUE(hints.IsAgainAfter(anHour));
  EXPECT_TRUE(hints.IsAgainAfterDays(2));
  hints.Add();
  EXPECT_EQ(hints.Today(), 1);
}

TEST_F(DayCounterTest, EachValueKeepsTheFormThatPhonesHold) {
  struct Case {
    std::string_view form, stored;
  };
  for (auto [form, stored] :
       {Case{"MM/dd/yyyy HH:mm:ss", "06/24/2026 08:00:00"},
        Case{"MM/dd/yyyy 00:00:00", "06/24/2026 00:00:00"}, Case{"MM/dd/yyyy", "06/24/2026"},
        Case{"yyyy/MM/dd", "2026/06/24"}, Case{"yyyyMMdd", "20260624"},
        Case{"yyyy-MM-dd HH:mm:ss", "2026-06-24 08:00:00"}}) {
    DayCounter counter("day", form);
    ManagerLocalData::SetStringData("day", "yesterday");  // damaged: as if never
    EXPECT_EQ(counter.Today(), 0) << form;
    counter.Add();
    EXPECT_EQ(ManagerLocalData::GetStringData("day"), stored);
    EXPECT_EQ(counter.Today(), 1) << form;
  }
}

}  // namespace

}  // namespace game
