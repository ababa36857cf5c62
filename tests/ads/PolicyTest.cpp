#include "ads/AdPolicy.h"
#include "ads/AdStatistics.h"
#include "ads/FreshAds.h"
#include "ads/loaders/WaterfallUnits.h"
#include "state/ManagerLocalData.h"
#include "state/records/CountryTier.h"
#include "state/records/GuideData.h"

using namespace game;

namespace {

struct Policy : FreshAds {
  InterAdsConfig config{.start_time_unit = "day", .start_time_num = 1};

  // The game is opened at that time, with what was saved.
  void OpenAt(std::string_view time) {
    ManagerLocalData::SaveDataNow();
    Restart();
    SetTime(time);
    ManagerLocalData::SetTable("GUIDE", GuideData{.step = 4, .end = true});
    PlayerProfile::Load();
    PlayerProfile::UpdateActiveDay();
  }
  std::string Ask(InterAdEntrance entrance) { return AdPolicy::TakeTurn(entrance, config).reason; }
};

}  // namespace

TEST_F(Policy, EachGateHasItsReason) {
  config.cool_time = 60;
  config.roundover = config.replay = {.startday = 1, .startrate = 1, .toprate = 1};
  config.roundstart = {.startday = 1};
  config.coldstart = {.startday = 1, .startrate = 1, .toprate = 1, .independentColdTime = 30};
  OpenAt("2026-06-24 08:00:00");
  EXPECT_EQ(Ask(InterAdEntrance::WarmStart), "switch_off");
  EXPECT_EQ(Ask(InterAdEntrance::RoundStart), "probability");
  EXPECT_EQ(Ask(InterAdEntrance::RoundOver), "other");
  EXPECT_EQ(Ask(InterAdEntrance::Replay), "cool_time") << "after an ad at any entrance";
  EXPECT_EQ(Ask(InterAdEntrance::ColdStart), "other") << "has a pause of its own";
  SetTime("2026-06-24 08:00:30");
  EXPECT_EQ(Ask(InterAdEntrance::ColdStart), "cool_time");
  SetTime("2026-06-24 08:00:31");
  EXPECT_EQ(Ask(InterAdEntrance::ColdStart), "other");
  SetTime("2026-06-24 08:02:00");
  config.start_time_num = 2;
  EXPECT_EQ(Ask(InterAdEntrance::RoundOver), "new_protect");
}

TEST_F(Policy, TheDailyCapBeginsAnewEachDayAndGrows) {
  config.roundover = {.startday = 1, .toprate = 100, .startcap = 2, .topcap = 6, .duration = 4};
  const std::pair<const char*, int> days[] = {
      {"2026-06-24", 0}, {"2026-06-25", 1}, {"2026-06-26", 2}, {"2026-06-28", 4}, {"2026-07-24", 6}};
  for (auto& [day, expected] : days) {
    int shown = 0;
    for (int hour = 8; hour < 18; ++hour) {
      OpenAt(fmt::format("{} {:02}:00:00", day, hour));  // a restart forgets nothing
      if (Ask(InterAdEntrance::RoundOver) != "other") continue;
      AdPolicy::CountShown(InterAdEntrance::RoundOver);
      ++shown;
    }
    EXPECT_EQ(shown, expected) << day;
  }
  EXPECT_EQ(AdPolicy::Chance(0, {.startday = 1, .startrate = 1, .toprate = 1, .duration = 0}), 1);
}

TEST_F(Policy, TodaysFiguresOfAllFormatsEndWithTheDay) {
  OpenAt("2026-06-24 08:00:00");
  AdStatistics::Instance().Record(AdKind::interstitial, 2.5);
  AdStatistics::Instance().Record(AdKind::banner, 0.1);
  OpenAt("2026-06-25 08:00:00");
  AdStatistics::Instance().Record(AdKind::interstitial, 5);
  OpenAt("2026-06-25 09:00:00");
  const AdStatistics& statistics = AdStatistics::Instance();
  EXPECT_EQ(statistics.Today(AdKind::interstitial).count, 1);
  EXPECT_EQ(statistics.Today(AdKind::banner).count, 0);
  EXPECT_EQ(statistics.Lifetime(AdKind::interstitial).Average(), 3.75);
  EXPECT_EQ(statistics.Lifetime(AdKind::interstitial).highest, 5);
  EXPECT_EQ(statistics.Lifetime(AdKind::banner).sum, 0.1f);
  EXPECT_EQ(CountryTier("JP") * 1000 + CountryTier("DE") * 100 + CountryTier("ZM") * 10 + CountryTier("XX"),
            1230);
}

TEST_F(Policy, DevelopersTryOutAnAdOfAnyWorth) {
  OpenAt("2026-06-24 08:00:00");
  AdStatistics::Instance().TestCase();
  AdStatistics::Figures today = AdStatistics::Instance().Today(AdKind::interstitial);
  EXPECT_EQ(today.count, 1);
  EXPECT_TRUE(today.highest > 0 && today.highest < 1000) << today.highest;
}

TEST_F(Policy, EachFormatHasItsOwnUnitsForAPlayersAge) {
  RestartWithTopic("topic-8cgzs57xb", R"({"ad_id":{"waterfall":[
      {"age_day":[7,-1],"banner":{"L":["late"]}},
      {"age_day":[0,7],"reward":{"L":["r"]},"interstitial":{"L":["i"]},"banner":{"L":["b"]}}]}})");
  PlayerProfile::Load();
  PlayerProfile::UpdateActiveDay();
  auto unit = [](AdKind format) { return WaterfallUnits::OfAge(format).L.at(0); };
  EXPECT_EQ(unit(AdKind::rewardedvideo) + unit(AdKind::interstitial) + unit(AdKind::banner), "rib");
}

TEST_F(Policy, TheFirstLoadsMayHaveUnitsOfTheirOwn) {
  auto begin = [&](std::string_view items, int coldStarts) {
    RestartWithTopic(
        "topic-8cgzs57xb",
        fmt::format(R"({{"pre_times":{{"PreTimes":{{"Reward":{0},"Interstitial":{0}}}}}}})", items));
    PlayerProfile::Load();
    PlayerProfile::UpdateActiveDay();
    ManagerLocalData::SetInt("COLD_START_TIMES", coldStarts);
    auto first = WaterfallUnits::BeginPeriod(AdKind::rewardedvideo);
    auto second = WaterfallUnits::BeginPeriod(AdKind::interstitial);
    EXPECT_EQ(first.isNewPeriod, second.isNewPeriod) << "the day is new for both";
    ManagerLocalData::SaveDataNow();
    return fmt::format("{} {}{}{}", first.isNewPeriod, WaterfallUnits::UnitFor(first.units, 1),
                       WaterfallUnits::UnitFor(first.units, 2), WaterfallUnits::UnitFor(first.units, 3));
  };
  constexpr std::string_view session =
      R"([{"Type":"session","Range":[0,3],"Ids":[{"Number":[1,3],"H":["a"]}]}])";
  EXPECT_EQ(begin(session, 1), "true aa");
  EXPECT_EQ(begin(session, 3), "true aa");
  EXPECT_EQ(begin(session, 4), "false ");
  constexpr std::string_view day = R"([{"Type":"day","Range":[0,-1],"Ids":[{"Number":[2,-1],"H":["b"]}]}])";
  EXPECT_EQ(begin(day, 1), "true bb");
  EXPECT_EQ(begin(day, 2), "false bb") << "the same day goes on";
  EXPECT_EQ(begin(R"([{"Range":[0,0]},{"Range":[0,-1],"Ids":[{"Number":[1,-1],"H":["c"]}]}])", 1), "false ");
}
