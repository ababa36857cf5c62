#include <cmath>
#include <utility>

#include "ads/AdPolicy.h"
#include "ads/FreshAds.h"

using namespace game;
using engine::World;

namespace {

// A player's days: he opens the game, ends rounds, leaves and comes back. Each time it is told how long he
// waited and how many ads he saw, or why there was none.
struct Days : FreshAds {
  static constexpr std::string_view plan = R"({"topics":{"topic-8c4cu59nz":{"cool_time":60,"entrance_plan":{
      "roundover":"[1,0,100,2,6,4]", "coldstart":"[1,1,1,0,0,1,1800,5,2]", "warmstart":"[1,1,1,0,0,1,600,5,2]"}}}})";

  static int Seen() {
    return AdPolicy::ShownToday(InterAdEntrance::RoundOver) +
           AdPolicy::ShownToday(InterAdEntrance::ColdStart) +
           AdPolicy::ShownToday(InterAdEntrance::WarmStart);
  }
  static std::string After(double begin, int seenBefore) {
    double waited = Seconds() - begin;
    World::Pass(10);  // one may still appear while he plays
    return fmt::format("{} s, {} seen", std::lround(waited), Seen() - seenBefore);
  }

  // `load`: milliseconds until there is an ad; below 0: never.
  std::string OpenGame(std::string_view time, int load) {
    Open({{"*", {{.seconds = 3}}}, {"start", {{.load = load, .seconds = 3}}}}, plan, false, time);
    phone->Set("Application.AdConfig.AdmobAdunit", "start");
    int seen = Seen();
    double begin = Seconds();
    engine::Tasks tasks;
    int start = tasks.Start(Ads::Get().ShowColdStartAd());
    while (tasks.IsRunning(start) && Seconds() < begin + 60) Frame();
    return After(begin, seen);
  }
  static std::string EndRound() {
    auto [isAllowed, reason] = Ads::Get().TakeAdTurn(InterAdEntrance::RoundOver);
    if (!isAllowed) return reason;
    if (!Ads::Get().IsAdReady()) return "none loaded";
    int seen = Seen();
    double begin = Seconds();
    bool isOver = false;
    Ads::Get().PlayAd(AdPlace::RoundOver, [&isOver] { isOver = true; });
    while (!isOver && Seconds() < begin + 60) Frame();
    return After(begin, seen);
  }
  std::string ComeBack() {
    int seen = Seen();
    std::string greeted = IsGreeted() ? "greeted" : "not greeted";
    World::Pass(20);
    return fmt::format("{}, {} seen", greeted, Seen() - seen);
  }
};

}  // namespace

TEST_F(Days, AdsComeAsTheirPlanWants) {
  enum What { open, round, back };
  struct Moment {
    const char* time;
    What what;
    int load;
    const char* comes;
  };
  const Moment moments[] = {
      {"2026-06-24 08:00:00", open, 2000, "5 s, 1 seen"}, {"2026-06-24 08:00:40", round, 0, "cool_time"},
      {"2026-06-24 08:05:00", round, 0, "capping"},  // none after rounds on the first day
      {"2026-06-24 08:10:00", open, 2000, "0 s, 0 seen"}, {"2026-06-24 09:00:00", open, 6000, "5 s, 1 seen"},
      {"2026-06-25 08:00:00", open, -1, "5 s, 0 seen"},   {"2026-06-25 08:05:00", round, 0, "3 s, 1 seen"},
      {"2026-06-25 08:10:00", round, 0, "capping"},       {"2026-06-25 08:11:00", back, 0, "greeted, 0 seen"},
      {"2026-06-26 08:00:00", open, 1000, "4 s, 1 seen"}, {"2026-06-26 08:05:00", round, 0, "3 s, 1 seen"},
      {"2026-06-26 08:05:50", round, 0, "cool_time"},     {"2026-06-26 08:10:00", round, 0, "3 s, 1 seen"},
      {"2026-06-26 08:15:00", round, 0, "capping"},       {"2026-06-26 08:25:00", back, 0, "greeted, 1 seen"},
  };
  for (const Moment& moment : moments) {
    if (moment.what != open) SetTime(moment.time);
    EXPECT_EQ(moment.what == open    ? OpenGame(moment.time, moment.load)
              : moment.what == round ? EndRound()
                                     : ComeBack(),
              moment.comes)
        << moment.time;
  }
}
